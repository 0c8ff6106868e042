import { useEffect, useEffectEvent, useState } from 'react';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import {
  lookForCharge,
  unheardCharge,
} from '@/domain/sales/checkout/earlier-attempts/unheardCharge';
import type { PosCheckout } from '@/domain/sales/checkout/PosCheckout';
import { useSentCarts } from '@/domain/sales/checkout/sale-record/sentCarts';
import { tenderKind } from '@/domain/sales/payments/tender/tenderKinds';
import type { CreatePaymentDto } from '@/domain/sales/payments/types';

/**
 * Whether the customer may have paid before the sheet was opened, so that nobody asks for the money again.
 * What they were paying with is put back: the same payment is known to the service, another one is not.
 */
export function useEarlierCharge(checkout: PosCheckout): 'paid' | 'unheard' | null {
  const [unheard] = useState(() => (checkout.isProcessing ? null : unheardCharge()));
  const cartId = useActiveOrderStore((cart) => cart.committedOfflineId);
  const isPaid = useSentCarts(({ carts }) =>
    carts.some((sale) => sale.cartId === cartId && sale.isToldPaid),
  );

  const isBusy = useEffectEvent(() => checkout.isProcessing);
  const takeUp = useEffectEvent(() => {
    if (!unheard?.payment || unheard.cartId !== cartId) return;
    // The device doesn't keep the code of a gift card.
    if (!unheard.giftCard) enterAgain(checkout, unheard.payment);
    void lookForCharge(unheard, () => isBusy());
  });
  useEffect(() => takeUp(), []);

  if (isPaid) return 'paid';
  return unheard && 'unheard';
}

function enterAgain(checkout: PosCheckout, payment: CreatePaymentDto) {
  const { paymentMethodId, amount, amountTendered = amount, tip = 0, reference = '' } = payment;
  const method = checkout.methods.find(({ id }) => id === paymentMethodId);
  if (!method) return;
  checkout.selectMethod(method.id);
  checkout.setTip(tip);
  checkout.setReference(reference);
  if (tenderKind(method.type).asksFor === 'cash') {
    checkout.setAmountReceived(String(amountTendered));
  }
}
