import { array, create, defaulted, record, string, type, unknown } from 'superstruct';
import { orNull, readStored } from '@/core/device/storedShapes';
import { type StoredCart, type StoredCarts, storedCart, unfinishedCart } from './types';

export const EMPTY_CART = create({}, storedCart);

/** Approvals stay behind: they must not outlive the app's process. */
export const toStoredCart = ({ discount, ...cart }: StoredCart): StoredCart => ({
  items: cart.items,
  notes: cart.notes,
  orderName: cart.orderName,
  discount: discount && { mode: discount.mode, value: discount.value, reason: discount.reason },
  committedOfflineId: cart.committedOfflineId,
  place: cart.place,
  customerId: cart.customerId,
  customerLabel: cart.customerLabel,
  diningMode: cart.diningMode,
  attachedOrder: cart.attachedOrder,
  branchId: cart.branchId,
  filledBy: cart.filledBy,
});

export const toStoredCarts = ({
  tenantId,
  setAside,
  unfinished,
  ...cart
}: StoredCarts): StoredCarts => ({ ...toStoredCart(cart), tenantId, setAside, unfinished });

/** Sets the cart of another business aside and takes up what this one had left. */
export function withCartOf(tenantId: string, carts: StoredCarts): StoredCarts {
  if (carts.tenantId === null) return { ...toStoredCarts(carts), tenantId };
  if (carts.tenantId === tenantId) return carts;
  const { [tenantId]: own = EMPTY_CART, ...others } = carts.setAside;
  const setAside = { ...others, [carts.tenantId]: toStoredCart(carts) };
  return { ...own, tenantId, setAside, unfinished: carts.unfinished };
}

/** What was added before the device had answered belongs to whoever is signed in by now. */
export function withEarlyLines(
  stored: StoredCarts,
  items: StoredCart['items'],
  tenantId: string | undefined,
): StoredCarts {
  if (items.length === 0) return stored;
  const carts = tenantId ? withCartOf(tenantId, stored) : stored;
  return { ...carts, items: [...carts.items, ...items], committedOfflineId: null };
}

/**
 * What was left before the device could be read. Somebody else may be served by now: it waits for the end of that sale,
 * as a cart that was left in its branch does.
 */
export function withLateCarts(
  { tenantId, setAside, unfinished }: StoredCarts,
  stored: StoredCarts,
): Pick<StoredCarts, 'setAside' | 'unfinished'> {
  const earlier = tenantId ? withCartOf(tenantId, stored) : stored;
  const left = { tenantId: earlier.tenantId, cart: toStoredCart(earlier), sentAs: [] };
  return {
    setAside: { ...earlier.setAside, ...setAside },
    unfinished: [...earlier.unfinished, ...(earlier.items.length > 0 ? [left] : []), ...unfinished],
  };
}

const storedCarts = type({
  tenantId: orNull(string()),
  setAside: defaulted(record(string(), unknown()), {}),
  unfinished: defaulted(array(unknown()), []),
});

/** A record in its agreed form names no business: its cart is that of the next one to sign in. */
export function readStoredCarts(stored: unknown): StoredCarts | null {
  const carts = readStored(stored, storedCarts);
  if (!carts) return null;
  const setAside = Object.entries(carts.setAside).flatMap(([tenantId, other]) => {
    const cart = readStoredCart(other);
    return cart ? [[tenantId, cart] as const] : [];
  });
  return {
    ...(readStoredCart(stored) ?? EMPTY_CART),
    tenantId: carts.tenantId,
    setAside: Object.fromEntries(setAside),
    unfinished: carts.unfinished.flatMap((other) => readStored(other, unfinishedCart) ?? []),
  };
}

/**
 * Null for a cart that can't be priced or shown: it would stop the terminal at every start. It is
 * taken whole or not at all, because a sale with some of its lines missing goes unnoticed.
 */
function readStoredCart(stored: unknown): StoredCart | null {
  const cart = readStored(stored, storedCart);
  return cart && toStoredCart(cart);
}
