/*
 * Holds the amount typed for a reload and runs the two writes that a card's screen offers. Both go
 * through the same sender, so a reload and a void can't run side by side, and they share one error
 * text. A reload is sent at once; a void first reads the card again, then asks, and is sent when
 * people confirm.
 */
import { useState } from 'react';
import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { useAttempt } from '@/core/writes/useAttempt';
import { tellOfDoubledReload } from '@/domain/guests/gift-cards/doubledCards';
import { canPayWith, type GiftCard } from '@/domain/guests/gift-cards/giftCard';
import { useReloadGiftCard, useVoidGiftCard } from '@/domain/guests/gift-cards/giftCardWrites';
import { loadedOntoCards } from '@/domain/till/closingNotes';
import { confirmDestructive } from '@/ui';
import { useGiftCardWrites } from './useGiftCardWrites';

export type ReadCard = () => Promise<{ data?: GiftCard | null; isError: boolean }>;

/** Reloads or voids one card. The screens that show it read it again by themselves. */
export function useGiftCardActions(card: GiftCard, readAgain: ReadCard) {
  const { code } = card;
  const canReload = useCan(PERMISSIONS.GIFT_CARD_ISSUE);
  const canVoid = useCan(PERMISSIONS.GIFT_CARD_VOID);
  const reloading = useReloadGiftCard();
  const voiding = useVoidGiftCard();
  const { send, refuse, error, isRunning } = useGiftCardWrites();
  const asking = useOneAtATime();
  const isMounted = useIsMounted();
  const attemptAt = useAttempt();
  const [amount, setAmount] = useState('');

  function reload() {
    const pesos = Number(amount);
    // Written as a negation to catch NaN as well: an empty field gives 0 and 'abc' gives NaN, and
    // both are refused.
    if (!(pesos > 0)) return refuse('Ingresá un monto mayor a 0.');
    send({
      kind: 'reload',
      write: () => reloading.mutateAsync({ code, amount: pesos, attempt: attemptAt({ pesos }) }),
      // Runs once the service has confirmed the reload, so a refused or unanswered one is not
      // noted for the closing. It uses the amount of the press, whatever stands in the field by
      // now.
      goOn() {
        addToast({ title: 'Saldo recargado', color: 'success' });
        loadedOntoCards.add(pesos);
        // A failure to tell is dropped, because the reload itself is done.
        void tellOfDoubledReload(card, pesos).catch(() => undefined);
        setAmount('');
      },
      notDone: 'No se pudo recargar.',
    });
  }

  const doVoid = () =>
    send({
      kind: 'void',
      write: () => voiding.mutateAsync({ code }),
      goOn: () => addToast({ title: 'Gift card anulada', color: 'success' }),
      notDone: 'No se pudo anular.',
    });

  /** With the balance of now: another till may have loaded the card since it was read. */
  async function askVoid() {
    // When the reading fails, the card is gone or can't pay any more, or the screen was closed, no
    // question is asked.
    const { data: latest, isError } = await readAgain();
    // Another code may stand in the field by now.
    if (isError || !latest || !canPayWith(latest) || !isMounted()) return;
    confirmDestructive({
      title: '¿Anular esta gift card?',
      message: `Se pierde el saldo de ${formatCLP(latest.balance)} y no se puede deshacer.`,
      confirmLabel: 'Sí, anular',
      cancelLabel: 'Cancelar',
      onConfirm: doVoid,
    });
  }

  return {
    canReload,
    canVoid,
    amount,
    setAmount,
    reload,
    // Pressing void counts as busy from the reading on, before anything is sent, so the buttons
    // can wait during the question's preparation, too.
    askVoid: () => void asking.run(askVoid),
    isBusy: isRunning || asking.isRunning,
    isReloading: reloading.isPending,
    isVoiding: voiding.isPending || asking.isRunning,
    error,
  };
}
