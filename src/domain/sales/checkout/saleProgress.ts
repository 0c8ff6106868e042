import { withinLimit } from '@/core/api/timeLimit';
import { saveCartNow, useActiveOrderStore } from '../cart/activeOrderStore';
import { randomId } from '../offline-ids/offlineIds';
import { linesLeft } from './linesLeft';
import { keepSale, noteSale } from './noteSale';
import { NOTHING_SENT } from './readSentCarts';
import { SaleProblem } from './SaleProblem';
import type { Seller } from './seller';
import { useSentCarts } from './sentCarts';
import type { SaleProgress, SentCart } from './types';

export type { SaleProgress } from './types';

/** The sale of the cart as it is. Other lines or another discount make it another sale. */
export function currentSale(): SaleProgress {
  const { committedOfflineId, commit, items, tenantId } = useActiveOrderStore.getState();
  const cartId = commit();
  const { carts } = useSentCarts.getState();
  const known = carts.find((sale) => sale.cartId === cartId);
  if (known) {
    keepSale(known);
    return known;
  }
  const lines = items.map(({ localId, quantity }) => ({ localId, quantity }));
  const sent = carts.filter((sale) => sale.isSent && isOf(tenantId, sale));
  const isSameCart = sent[0]?.lines.some((line) =>
    lines.some((one) => one.localId === line.localId),
  );
  // Sent by a device that has lost its record, the order may bear one.
  const hasSurcharge = committedOfflineId !== null;
  const earlier = isSameCart ? sent : [];
  const loyaltyBefore = earlier[0]?.loyaltyBefore ?? null;
  const sale = { ...NOTHING_SENT, cartId, tenantId, lines, hasSurcharge, loyaltyBefore };
  const others = carts.filter((one) => !isOf(tenantId, one));
  useSentCarts.setState({ carts: [sale, ...earlier, ...others] });
  return sale;
}

/** Nobody had signed in yet when a cart without a business was filled. */
const isOf = (tenantId: string | null, cart: SentCart) =>
  cart.tenantId === null || cart.tenantId === tenantId;

/** Whatever the cart was sent as before, the latest first. */
export const earlierSales = ({ cartId, tenantId }: SaleProgress): SaleProgress[] =>
  useSentCarts.getState().carts.filter((one) => one.cartId !== cartId && isOf(tenantId, one));

export const forgetEarlier = ({ cartId }: SaleProgress) =>
  useSentCarts.setState(({ carts }) => ({ carts: carts.filter((one) => one.cartId !== cartId) }));

/** The same, for who sells it now. Another branch sells the cart anew, on its own till. */
export function saleAt(seller: Omit<Seller, 'waiterId'>): SaleProgress {
  const sale = currentSale();
  if (sale.locationId && sale.locationId !== seller.locationId) {
    forgetSale();
    return saleAt(seller);
  }
  noteSale(sale, 'takenByTill', seller);
  return sale;
}

/** Whoever has paid a part has paid its surcharge, too, and that one stays on the order. */
export const bearsUnpaidSurcharge = ({ hasSurcharge, isPartPaid }: SaleProgress) =>
  hasSurcharge && !isPartPaid;

/** The cashier has only to confirm that somebody else was paid: nothing is left to send. */
export const isOver = ({ isToldPaid, giftCard }: SaleProgress) => isToldPaid && !giftCard;

/** For a cart that the server has to get as a new order. */
export const forgetSale = () => useActiveOrderStore.setState({ committedOfflineId: null });

/** Empties the cart of what was sold, and of nothing else: somebody may have gone on with it. */
export async function endSale() {
  const [sold] = useSentCarts.getState().carts;
  takeSold(sold);
  await storeCart();
  // A crash before this would have brought the cart back, and only this record knows what it was.
  useSentCarts.setState(({ carts }) => ({
    carts: carts.filter((one) => sold && !isOf(sold.tenantId, one)),
  }));
}

function takeSold(sold: SaleProgress | undefined) {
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

const store = () =>
  withinLimit(saveCartNow(), { milliseconds: STORE_LIMIT_MS, cancel: () => undefined });

/** After a sale. At worst, a crash brings the cart back, and the server knows it again. */
export const storeCart = () => store().catch(() => undefined);

/** The cart whose cashier knows that the device has no room for it. */
let unstoredCart: string | null = null;

/**
 * Awaited before each request that sells or pays, so that the device knows of it after a crash. One that
 * has no room for that says so before any money is taken, and once: it must not stop the till.
 */
export async function storeBeforeSending() {
  try {
    await store();
  } catch (error) {
    const { committedOfflineId } = useActiveOrderStore.getState();
    const isSlow = (error as Error).name === 'TimeoutError';
    if (isSlow || unstoredCart === committedOfflineId) return;
    unstoredCart = committedOfflineId;
    throw new SaleProblem(
      'Este equipo no tiene espacio para guardar la venta: si la app se cierra, podría cobrarse dos veces. Liberá espacio, o tocá de nuevo para seguir así.',
    );
  }
}

export function rememberSent(sale: SaleProgress) {
  noteSale(sale, 'orderSent');
  keepSale(sale);
  return storeBeforeSending();
}
