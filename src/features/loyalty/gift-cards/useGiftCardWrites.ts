import { onlineManager } from '@tanstack/react-query';
import { useState } from 'react';
import { mayBeDone } from '@/core/errors/failedWrite';
import { addToast } from '@/core/notices/addToast';
import { useIsMounted } from '@/core/writes/useIsMounted';
import { useOneAtATime } from '@/core/writes/useOneAtATime';
import { giftCardErrorText } from '@/domain/guests/gift-cards/giftCard';
import { confirmDestructive } from '@/ui';

type GiftCardWrite<Answer> = {
  write: () => Promise<Answer>;
  goOn: (answer: Answer) => void;
  /** Stands before the reason of a refusal. */
  notDone?: string;
  /** What to look at when the answer was lost. */
  doubt?: string;
  /** Done twice, it comes to the same. */
  isRepeatable?: boolean;
};

const OFFLINE = 'Sin conexión no se pueden emitir, recargar ni anular gift cards.';

/**
 * Writes that move money, one at a time. The server would do them twice, so that nobody repeats one
 * unawares whose answer was lost.
 */
export function useGiftCardWrites() {
  const { run, isRunning } = useOneAtATime();
  const isMounted = useIsMounted();
  const [error, setError] = useState<string | null>(null);
  const [isUnheard, setUnheard] = useState(false);

  async function finish<Answer>({ write, goOn, notDone, doubt }: GiftCardWrite<Answer>) {
    setError(null);
    setUnheard(false);
    try {
      goOn(await write());
    } catch (failure) {
      const text = giftCardErrorText(failure, notDone, doubt);
      if (!isMounted()) addToast({ title: text, color: 'danger' });
      setError(text);
      setUnheard(mayBeDone(failure));
    }
  }

  function send<Answer>(wanted: GiftCardWrite<Answer>) {
    const begin = () => void run(() => finish(wanted));
    if (!onlineManager.isOnline()) return setError(OFFLINE);
    if (!isUnheard || wanted.isRepeatable) return begin();
    confirmDestructive({
      title: '¿Repetir de todos modos?',
      message:
        'La vez anterior no llegó la respuesta. Si ya estaba hecho, la plata queda cargada dos veces.',
      confirmLabel: 'Repetir',
      cancelLabel: 'Cancelar',
      onConfirm: begin,
    });
  }

  return {
    error,
    /** Says what keeps the write from being sent. */
    refuse: setError,
    isRunning,
    send,
  };
}
