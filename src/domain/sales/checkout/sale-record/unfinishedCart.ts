import { useActiveOrderStore } from '../../cart/activeOrderStore';
import type { ActiveOrder, UnfinishedCart } from '../../cart/types';
import { salesOfCart } from './currentSale';
import { useSentCarts } from './sentCarts';
import { isJoined } from './standing';
import type { SaleProgress, SentCart } from './types';

/**
 * Leaves the cart to its branch where nobody else can finish it: customers have paid some of it, or may have, or
 * its account may have got it. All else goes along with whoever works on.
 */
export function leaveUnfinishedCart() {
  const cart = useActiveOrderStore.getState();
  const sentAs = whatWasSent(cart);
  if (sentAs.length > 0 && cart.branchId) cart.leaveInBranch(sentAs);
}

/** For a branch that is gone: nobody will come to finish them there. */
export function forgetUnfinishedAt(branchId: string) {
  const { unfinished, tenantId } = useActiveOrderStore.getState();
  const isThere = (one: UnfinishedCart) =>
    one.tenantId === tenantId && one.cart.branchId === branchId;
  const sentAs = unfinished.filter(isThere).flatMap((one) => one.sentAs);
  const isLeft = ({ cartId }: SentCart) => !sentAs.includes(cartId);
  // Not later: without its cart, what was sent would count for the next one.
  useSentCarts.setState(({ carts, rounds }) => ({
    carts: carts.filter(isLeft),
    rounds: rounds.filter(isLeft),
  }));
  useActiveOrderStore.setState({ unfinished: unfinished.filter((one) => !isThere(one)) });
}

function whatWasSent(cart: ActiveOrder): string[] {
  const { attachedOrder } = cart;
  const sent = useSentCarts.getState();
  if (attachedOrder) {
    const rounds = sent.rounds.filter(({ orderId }) => orderId === attachedOrder.id);
    return cart.items.length > 0 ? rounds.map(({ cartId }) => cartId) : [];
  }
  const sales = salesOfCart(cart, sent);
  const isLeft = (sale: SaleProgress) => mayHaveMoney(sale) || mayBeOnAccount(sale);
  return sales.some(isLeft) ? sales.map(({ cartId }) => cartId) : [];
}

/** Sold elsewhere, its guests would pay for it there, too. */
const mayBeOnAccount = (sale: SaleProgress) =>
  isJoined(sale) || (sale.accountAt !== null && sale.orderId === null);

export const mayHaveMoney = ({
  isPaid,
  isPartPaid,
  giftCard,
  paymentOfflineId,
  parts,
}: SaleProgress) =>
  isPaid ||
  isPartPaid ||
  giftCard !== null ||
  paymentOfflineId !== null ||
  parts.some((part) => part.isPaid);
