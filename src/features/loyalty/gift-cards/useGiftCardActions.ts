import { useState } from 'react';
import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import type { GiftCard } from '@/domain/guests/gift-cards/giftCard';
import { useReloadGiftCard, useVoidGiftCard } from '@/domain/guests/gift-cards/giftCardQueries';
import { confirmDestructive } from '@/ui';
import { useGiftCardWrites } from './useGiftCardWrites';

/** Reloads or voids one card. The screens that show it read it again by themselves. */
export function useGiftCardActions({ code, balance }: GiftCard) {
  const canReload = useCan(PERMISSIONS.GIFT_CARD_ISSUE);
  const canVoid = useCan(PERMISSIONS.GIFT_CARD_VOID);
  const reloading = useReloadGiftCard();
  const voiding = useVoidGiftCard();
  const { send, refuse, error, isRunning } = useGiftCardWrites();
  const [amount, setAmount] = useState('');

  function reload() {
    const pesos = Number(amount);
    if (!(pesos > 0)) return refuse('Ingresá un monto mayor a 0.');
    send({
      write: () => reloading.mutateAsync({ code, amount: pesos }),
      goOn() {
        addToast({ title: 'Saldo recargado', color: 'success' });
        setAmount('');
      },
      notDone: 'No se pudo recargar.',
    });
  }

  const doVoid = () =>
    send({
      write: () => voiding.mutateAsync({ code }),
      goOn: () => addToast({ title: 'Gift card anulada', color: 'success' }),
      notDone: 'No se pudo anular.',
      isRepeatable: true,
    });

  return {
    canReload,
    canVoid,
    amount,
    setAmount,
    reload,
    askVoid: () =>
      confirmDestructive({
        title: '¿Anular esta gift card?',
        message: `Se pierde el saldo de ${formatCLP(balance)} y no se puede deshacer.`,
        confirmLabel: 'Sí, anular',
        cancelLabel: 'Cancelar',
        onConfirm: doVoid,
      }),
    isBusy: isRunning,
    isReloading: reloading.isPending,
    isVoiding: voiding.isPending,
    error,
  };
}
