import { DINING_MODE_LABELS } from '@/domain/orders/labels/diningModeLabels';
import type { StoredCart, StoredCarts } from './types';

export const EMPTY_CART: StoredCart = {
  items: [],
  notes: null,
  orderName: null,
  discount: null,
  committedOfflineId: null,
  tableId: null,
  tableLabel: null,
  customerId: null,
  customerLabel: null,
  diningMode: 'DINE_IN',
  attachedOrder: null,
  branchId: null,
};

const TEXT_FIELDS = [
  'notes',
  'orderName',
  'committedOfflineId',
  'tableId',
  'tableLabel',
  'customerId',
  'customerLabel',
  'branchId',
] as const;

/** Approvals stay behind: they must not outlive the app's process. */
export const toStoredCart = ({ discount, ...cart }: StoredCart): StoredCart => ({
  items: cart.items,
  notes: cart.notes,
  orderName: cart.orderName,
  discount: discount && { mode: discount.mode, value: discount.value, reason: discount.reason },
  committedOfflineId: cart.committedOfflineId,
  tableId: cart.tableId,
  tableLabel: cart.tableLabel,
  customerId: cart.customerId,
  customerLabel: cart.customerLabel,
  diningMode: cart.diningMode,
  attachedOrder: cart.attachedOrder,
  branchId: cart.branchId,
});

export const toStoredCarts = ({ tenantId, setAside, ...cart }: StoredCarts): StoredCarts => ({
  ...toStoredCart(cart),
  tenantId,
  setAside,
});

/** Sets the cart of another business aside and takes up what this one had left. */
export function withCartOf(tenantId: string, carts: StoredCarts): StoredCarts {
  if (carts.tenantId === null) return { ...toStoredCarts(carts), tenantId };
  if (carts.tenantId === tenantId) return carts;
  const { [tenantId]: own = EMPTY_CART, ...others } = carts.setAside;
  return { ...own, tenantId, setAside: { ...others, [carts.tenantId]: toStoredCart(carts) } };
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

/** Records of earlier versions name no business: their cart is that of the next one to sign in. */
export function readStoredCarts(stored: unknown): StoredCarts | null {
  if (!isRecord(stored)) return null;
  const setAside: StoredCarts['setAside'] = {};
  for (const [tenantId, other] of Object.entries(stored.setAside ?? {})) {
    const cart = readStoredCart(other);
    if (cart) setAside[tenantId] = cart;
  }
  const tenantId = isText(stored.tenantId) ? stored.tenantId : null;
  return { ...(readStoredCart(stored) ?? EMPTY_CART), tenantId, setAside };
}

/**
 * Null for a cart that can't be priced or shown: it would stop the terminal at every start. It is
 * taken whole or not at all, because a sale with some of its lines missing goes unnoticed.
 */
function readStoredCart(stored: unknown): StoredCart | null {
  if (!isRecord(stored)) return null;
  const cart: Record<keyof StoredCart, unknown> = { ...EMPTY_CART, ...stored };
  const isReadable =
    isListOf(cart.items, isLine) &&
    TEXT_FIELDS.every((field) => isOptionalText(cart[field])) &&
    (cart.discount === null || isDiscount(cart.discount)) &&
    (cart.attachedOrder === null || isAttachedOrder(cart.attachedOrder)) &&
    Object.hasOwn(DINING_MODE_LABELS, String(cart.diningMode));
  return isReadable ? toStoredCart(cart as StoredCart) : null;
}

const isLine = (line: unknown) =>
  isRecord(line) &&
  [line.localId, line.productId, line.name].every(isText) &&
  [line.variantId, line.notes].every(isOptionalText) &&
  isAmount(line.unitPrice) &&
  isAmount(line.depositAmount ?? 0) &&
  isNumber(line.taxRate ?? 0) &&
  isNumber(line.quantity) &&
  isListOf(line.options, isOption) &&
  isQuota(line.modifierFreeQuota ?? {}) &&
  isQuota(line.modifierFreePoolQuota ?? {});

const isOption = (option: unknown) =>
  isRecord(option) &&
  [option.groupId, option.optionId, option.name].every(isText) &&
  isAmount(option.priceDelta) &&
  isNumber(option.quantity);

const isDiscount = (discount: unknown) =>
  isRecord(discount) &&
  (discount.mode === 'FIXED' || discount.mode === 'PERCENT') &&
  isNumber(discount.value) &&
  isOptionalText(discount.reason);

const isAttachedOrder = (order: unknown) =>
  isRecord(order) && isText(order.id) && isNumber(order.orderNumber ?? 0);

const isQuota = (quota: unknown) =>
  isRecord(quota) && Object.values(quota).every((units) => isNumber(units ?? 0));

const isListOf = (value: unknown, isItem: (item: unknown) => boolean) =>
  Array.isArray(value) && value.every(isItem);

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const isText = (value: unknown): value is string => typeof value === 'string';

const isOptionalText = (value: unknown) => isText(value ?? '');

const isNumber = (value: unknown) => typeof value === 'number' && Number.isFinite(value);

/** The server sends most amounts as decimal text, and some as numbers. */
const isAmount = (value: unknown) =>
  isNumber(value) || (isText(value) && /^-?\d+(\.\d+)?$/.test(value));
