import { withinLimit } from '@/core/api/timeLimit';
import type { LoyaltyDraft } from '@/domain/guests/loyalty/loyaltyDraft';
import { saveCartNow, useActiveOrderStore } from '../cart/activeOrderStore';
import { randomId } from '../offline-ids/offlineIds';
import type { CreatePaymentDto } from '../payments/types';
import { linesLeft } from './linesLeft';
import type { Seller } from './seller';
import { type SentCart, useSentCarts } from './sentCarts';

/** What the server has of a cart that is being sold. Every attempt goes on where the last one stopped. */
export type SaleProgress = Readonly<SentCart> & {
  /** What the cart was sent as before somebody changed it. */
  earlier: SaleProgress | null;
  /** The server may have its order, whatever became of the answer. */
  isSent: boolean;
  orderId: string | null;
  /** The branch that has the order. */
  locationId: string | null;
  /** What is left to pay, as last read; null while a change of the order waits for that. */
  due: number | null;
  hasDiscount: boolean;
  hasExtras: boolean;
  /** The coupon that the server took. */
  coupon: string;
  /** What the server took off for the customer's points or cashback. */
  redemption: { loyaltyIdentifier: string; loyaltyDraft: LoyaltyDraft } | null;
  /** A tender's surcharge may be part of the total, so that the next tender has to ask for its own. */
  hasSurcharge: boolean;
  /** What was left to pay before that, where it is known. */
  dueWithoutSurcharge: number | null;
  /** Of what was sent last. The server may have it, whatever became of its answer. */
  paymentOfflineId: string | null;
  /** The same, where one payment was to pay everything. */
  payment: CreatePaymentDto | null;
  isPartPaid: boolean;
  isPaid: boolean;
};

const NOTHING_SENT = {
  isSent: false,
  orderId: null,
  locationId: null,
  due: null,
  hasDiscount: false,
  hasExtras: false,
  coupon: '',
  redemption: null,
  hasSurcharge: false,
  dueWithoutSurcharge: null,
  paymentOfflineId: null,
  payment: null,
  isPartPaid: false,
  isPaid: false,
};

/** Outlives the screen: whoever comes back to the cart goes on with the same order. */
let current: SaleProgress | null = null;

/** The sale of the cart as it is. Other lines or another discount make it another sale. */
export function currentSale(): SaleProgress {
  const { committedOfflineId, commit, items, tenantId } = useActiveOrderStore.getState();
  const cartId = commit();
  if (current?.cartId === cartId) return current;
  const lines = items.map(({ localId, quantity }) => ({ localId, quantity }));
  const earlier = findEarlier(cartId, lines);
  // After a restart nobody knows how far the earlier attempt got.
  const hasSurcharge = committedOfflineId !== null;
  current = { ...NOTHING_SENT, cartId, tenantId, lines, earlier, hasSurcharge };
  const carts = [current, ...earlierSales(current)];
  useSentCarts.setState({ carts: carts.map(toSentCart) });
  return current;
}

const toSentCart = ({ cartId, tenantId, lines }: SaleProgress) => ({ cartId, tenantId, lines });

/** Knows only what a cart was sent as, after a restart. */
const recall = ([cart, ...earlier]: readonly SentCart[]): SaleProgress | null =>
  cart ? { ...NOTHING_SENT, ...cart, isSent: true, earlier: recall(earlier) } : null;

function findEarlier(cartId: string, lines: SentCart['lines']): SaleProgress | null {
  const sentBefore = ({ cartId: id }: SentCart) => id !== cartId;
  const last = current ?? recall(useSentCarts.getState().carts.filter(sentBefore));
  const sent = last?.isSent ? last : last?.earlier;
  const isSameCart = sent?.lines.some((line) => lines.some((one) => one.localId === line.localId));
  return sent && isSameCart ? sent : null;
}

/** Whatever the cart was sent as before, the latest first. */
export const earlierSales = ({ earlier }: SaleProgress): SaleProgress[] =>
  earlier ? [earlier, ...earlierSales(earlier)] : [];

/** The same, for who sells it now. Another branch sells the cart anew, on its own till. */
export function saleAt({ locationId }: Pick<Seller, 'locationId'>): SaleProgress {
  const sale = currentSale();
  if (!sale.locationId || sale.locationId === locationId) return sale;
  forgetSale();
  return currentSale();
}

/** Whoever has paid a part has paid its surcharge, too, and that one stays on the order. */
export const bearsUnpaidSurcharge = ({ hasSurcharge, isPartPaid }: SaleProgress) =>
  hasSurcharge && !isPartPaid;

/** For a cart that the server has to get as a new order. */
export const forgetSale = () => useActiveOrderStore.setState({ committedOfflineId: null });

/** Empties the cart of what was sold, and of nothing else: somebody may have gone on with it. */
export function endSale() {
  const sold = current;
  current = null;
  useSentCarts.setState({ carts: [] });
  const { committedOfflineId, tenantId, setAside, clearOrder } = useActiveOrderStore.getState();
  if (!sold || committedOfflineId === sold.cartId) return clearOrder();
  if (tenantId === sold.tenantId) return takeFromCart(sold.lines);
  const { [sold.tenantId ?? '']: cart, ...others } = setAside;
  if (cart?.committedOfflineId === sold.cartId) {
    useActiveOrderStore.setState({ setAside: others });
  }
}

/** Leaves in the cart what was added after these lines were sent. */
export function takeFromCart(sent: SentCart['lines']) {
  const { items, clearOrder } = useActiveOrderStore.getState();
  // They are new to whoever looks for what was sent.
  const left = linesLeft(items, sent).map((line) => ({ ...line, localId: randomId() }));
  if (left.length === 0) return clearOrder();
  useActiveOrderStore.setState({ items: left, discount: null, committedOfflineId: null });
}

const STORE_LIMIT_MS = 3000;

/**
 * Awaited before anything is sent, and after the sale. A device that can't be written must not stop the
 * till: at worst, a crash brings the cart back.
 */
export const storeCart = () => {
  if (current) current.isSent = true;
  return withinLimit(saveCartNow(), { milliseconds: STORE_LIMIT_MS, cancel: () => {} }).catch(
    () => undefined,
  );
};
