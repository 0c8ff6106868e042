import { useActiveOrderStore } from '../../cart/activeOrderStore';
import type { ActiveOrder } from '../../cart/types';
import { salesOfCart } from './currentSale';
import { useSentCarts } from './sentCarts';
import type { SaleProgress } from './types';

/**
 * Leaves the cart to its branch where nobody else can finish it: customers have paid some of it, or may have, or
 * its account may have got it. All else goes along with whoever works on.
 */
export function leaveUnfinishedCart() {
  const cart = useActiveOrderStore.getState();
  const sentAs = whatWasSent(cart);
  if (sentAs.length > 0 && cart.branchId) cart.leaveInBranch(sentAs);
}

function whatWasSent(cart: ActiveOrder): string[] {
  const { attachedOrder } = cart;
  const sent = useSentCarts.getState();
  if (attachedOrder) {
    const rounds = sent.rounds.filter(({ orderId }) => orderId === attachedOrder.id);
    return cart.items.length > 0 ? rounds.map(({ cartId }) => cartId) : [];
  }
  const sales = salesOfCart(cart, sent);
  return sales.some(mayHaveMoney) ? sales.map(({ cartId }) => cartId) : [];
}

const mayHaveMoney = ({ isPaid, isPartPaid, giftCard, paymentOfflineId, parts }: SaleProgress) =>
  isPaid ||
  isPartPaid ||
  giftCard !== null ||
  paymentOfflineId !== null ||
  parts.some((part) => part.isPaid);
