import { useActiveOrderStore } from '../../cart/activeOrderStore';
import type { ActiveOrder } from '../../cart/types';
import { keepSale, noteSale } from './noteSale';
import { useSentCarts } from './sentCarts';
import { mayBeThere } from './standing';
import {
  NOTHING_SENT,
  type SaleProgress,
  type SellingTill,
  type SentCart,
  type SentCarts,
} from './types';

/** The sale of the cart as it is, once somebody has pressed. */
export function knownSale(): SaleProgress | undefined {
  const { committedOfflineId } = useActiveOrderStore.getState();
  return useSentCarts.getState().carts.find(({ cartId }) => cartId === committedOfflineId);
}

/** The sale of the cart as it is. Other lines or another discount make it another sale. */
export function currentSale(): SaleProgress {
  const { committedOfflineId, commit, items, tenantId } = useActiveOrderStore.getState();
  const cartId = commit();
  const { carts } = useSentCarts.getState();
  const known = knownSale();
  if (known) {
    keepSale(known);
    return known;
  }
  const lines = items.map(({ localId, quantity }) => ({ localId, quantity }));
  const sent = carts.filter((sale) => sale.standing !== 'unsent' && isOfCart(tenantId, sale));
  const isSameCart = sent[0]?.lines.some((line) =>
    lines.some((one) => one.localId === line.localId),
  );
  // The cart was sent, but what came of that is lost: its order may bear one.
  const hasSurcharge = committedOfflineId !== null;
  const earlier = isSameCart ? sent : [];
  const loyaltyBefore = earlier[0]?.loyaltyBefore ?? null;
  const sale = { ...NOTHING_SENT, cartId, tenantId, lines, hasSurcharge, loyaltyBefore };
  const others = carts.filter((one) => !isOfCart(tenantId, one));
  useSentCarts.setState({ carts: [sale, ...earlier, ...others] });
  return sale;
}

/** The cart's sale, taken over by the till that sells it now. Another branch makes it another sale. */
export function saleAt(till: SellingTill): SaleProgress {
  const sale = currentSale();
  if (sale.locationId && sale.locationId !== till.locationId) {
    leaveOrders(sale);
    return saleAt(till);
  }
  noteSale(sale, 'takenByTill', till);
  return sale;
}

/** Nobody has paid what the cart was sent as at another branch, so that it is cancelled there. */
function leaveOrders({ cartId, tenantId }: SaleProgress) {
  const isLeft = (sale: SaleProgress) => sale.cartId === cartId || isOfCart(tenantId, sale);
  useSentCarts.setState(({ carts, givenUp, ...sent }) => ({
    ...sent,
    carts: carts.filter((sale) => !isLeft(sale)),
    givenUp: [...givenUp, ...carts.filter((sale) => isLeft(sale) && mayBeThere(sale))],
  }));
  forgetSale();
}

/** From now on the cart is another sale, which the server gets as a new order. */
export const forgetSale = () => useActiveOrderStore.setState({ committedOfflineId: null });

/** A cart without a business was filled before anybody had signed in. It belongs to whoever does. */
export const isOfBusiness = (tenantId: string | null, cart: SentCart) =>
  cart.tenantId === null || cart.tenantId === tenantId;

/** Whether it was sent of the cart in sight, and of none that waits for somebody in its own branch. */
export const isOfCart = (tenantId: string | null, sent: SentCart) =>
  isOfBusiness(tenantId, sent) &&
  !useActiveOrderStore.getState().unfinished.some(({ sentAs }) => sentAs.includes(sent.cartId));

/** What was sent of anything that is in the cart, the latest first. */
export function salesOfCart(
  { items, tenantId }: Pick<ActiveOrder, 'items' | 'tenantId'>,
  { carts }: Pick<SentCarts, 'carts'>,
): SaleProgress[] {
  const inCart = new Set(items.map(({ localId }) => localId));
  return carts.filter(
    (sale) => isOfCart(tenantId, sale) && sale.lines.some(({ localId }) => inCart.has(localId)),
  );
}

/** Whatever the cart was sent as before, the latest first. */
export const earlierSales = ({ cartId, tenantId }: SaleProgress): SaleProgress[] =>
  useSentCarts.getState().carts.filter((one) => one.cartId !== cartId && isOfCart(tenantId, one));

export const forgetEarlier = ({ cartId }: SaleProgress) =>
  useSentCarts.setState(({ carts }) => ({ carts: carts.filter((one) => one.cartId !== cartId) }));

/** It is paid, and the cashier knows that: the next press ends it without sending anything. */
export const isOver = ({ isToldPaid, giftCard }: SaleProgress) => isToldPaid && !giftCard;
