import { onlineManager } from '@tanstack/react-query';
import { useState } from 'react';
import { mayBeDone } from '@/core/errors/failedWrite';
import { addToast } from '@/core/notices/addToast';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { giftCardErrorText } from '@/domain/guests/gift-cards/giftCard';

type GiftCardWrite<Answer> = {
  kind: Parameters<typeof giftCardErrorText>[1];
  write: () => Promise<Answer>;
  goOn: (answer: Answer) => void;
  /** Stands before the reason of a refusal. */
  notDone?: string;
};

const OFFLINE = 'Sin conexión no se pueden emitir, recargar ni anular gift cards.';

/** Writes that move money, one at a time. */
export function useGiftCardWrites() {
  const { run, isRunning } = useOneAtATime();
  const isMounted = useIsMounted();
  const [error, setError] = useState<string | null>(null);
  /** What people read about that stays, whatever they press meanwhile. */
  const [isUnheard, setUnheard] = useState(false);

  async function finish<Answer>({ kind, write, goOn, notDone }: GiftCardWrite<Answer>) {
    setError(null);
    try {
      goOn(await write());
      setUnheard(false);
    } catch (failure) {
      const text = giftCardErrorText(failure, kind, notDone);
      if (!isMounted()) addToast({ title: text, color: 'danger' });
      setError(text);
      setUnheard(mayBeDone(failure));
    }
  }

  function send<Answer>(wanted: GiftCardWrite<Answer>) {
    if (onlineManager.isOnline()) void run(() => finish(wanted));
    else if (!isUnheard) setError(OFFLINE);
  }

  return {
    error,
    /** Says what keeps the write from being sent. */
    refuse: setError,
    isRunning,
    send,
  };
}
