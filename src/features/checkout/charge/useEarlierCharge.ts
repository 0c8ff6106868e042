import { useEffect, useEffectEvent, useState } from 'react';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import {
  noteIfPaid,
  unansweredCharge,
} from '@/domain/sales/checkout/earlier-attempts/unansweredCharge';
import { useMoneyOnCart } from '@/domain/sales/checkout/earlier-attempts/useMoneyOnCart';
import { useSentCarts } from '@/domain/sales/checkout/sale-record/sentCarts';
import type { PosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import type { EarlierCharge } from './chargeTexts';

/**
 * Whether the customer may have paid before the sheet was opened, so that nobody asks for the money again.
 * What they were paying with is put back: the same payment is known to the service, another one is not.
 */
export function useEarlierCharge(checkout: PosCheckout): EarlierCharge | null {
  const [earlier] = useState(() => (checkout.isProcessing ? null : unansweredCharge()));
  const [isThere, setThere] = useState(false);
  const cartId = useActiveOrderStore((cart) => cart.committedOfflineId);
  const isToldPaid = useSentCarts(({ carts }) =>
    carts.some((sale) => sale.cartId === cartId && sale.isToldPaid),
  );
  const isUnsettled = useSentCarts(({ carts }) =>
    carts.some((sale) => sale.cartId === earlier?.cartId && sale.paymentOfflineId !== null),
  );

  const money = useMoneyOnCart();

  const isBusy = useEffectEvent(() => checkout.isProcessing);
  const enterAgain = useEffectEvent(() => {
    if (!earlier?.payment || checkout.isProcessing) return;
    // The device doesn't keep the code of a gift card.
    if (earlier.cartId === cartId && !earlier.giftCard) checkout.enterAgain(earlier.payment);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: once there are methods
  useEffect(() => enterAgain(), [checkout.isLoading]);
  const lookForIt = useEffectEvent(() => {
    if (earlier?.payment) void noteIfPaid(earlier, () => isBusy()).then(setThere);
  });
  useEffect(() => lookForIt(), []);

  if (isToldPaid) return 'paid';
  if (money?.isBeforeChange) {
    if (!money.isUnanswered) return 'partPaidBeforeChange';
    // One of several tenders.
    if (!earlier) return 'unansweredBeforeChange';
  }
  if (!earlier || !isUnsettled) return null;
  if (earlier.cartId === cartId) return 'unanswered';
  return isThere ? 'paidBeforeChange' : 'unansweredBeforeChange';
}
