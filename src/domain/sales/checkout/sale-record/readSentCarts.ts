import { DINING_MODE_LABELS } from '@/domain/orders/labels/diningModeLabels';
import type { SaleProgress, SentCart, SentCarts, SentRound } from './types';

type Progress = Omit<SaleProgress, keyof SentCart>;

export const NOTHING_SENT: Progress = {
  isAccount: false,
  isSent: false,
  isRefused: false,
  createdWith: null,
  waiterId: null,
  tillIds: [],
  orderId: null,
  locationId: null,
  due: null,
  hasDiscount: false,
  hasExtras: false,
  coupon: '',
  redemption: null,
  loyaltyBefore: null,
  hasSurcharge: false,
  dueWithoutSurcharge: null,
  paymentOfflineId: null,
  payment: null,
  parts: [],
  giftCard: null,
  isPartPaid: false,
  isPaid: false,
  isToldPaid: false,
};

/**
 * Of a cart that can't be read in full, what it was sent as still counts: by that the server knows it.
 * Earlier versions kept nothing else.
 */
export function readSentCarts(stored: unknown): SentCarts | null {
  type Stored = Partial<Record<keyof SentCarts, unknown>>;
  const { carts, rounds = [], givenUp = [] } = (stored ?? {}) as Stored;
  const isReadable =
    isListOf(carts, isSentCart) && isListOf(rounds, isSentRound) && isListOf(givenUp, isSentCart);
  return isReadable ? { carts: carts.map(readSale), rounds, givenUp: givenUp.map(readSale) } : null;
}

function readSale(stored: SentCart): SaleProgress {
  const { cartId, tenantId, lines } = stored;
  const unknown = { ...NOTHING_SENT, isSent: true, hasSurcharge: true };
  const sale = { ...unknown, ...stored };
  const isWhole = Object.entries(CHECKS).every(([field, isValid]) =>
    isValid(sale[field as keyof Progress]),
  );
  return isWhole ? sale : { ...unknown, cartId, tenantId, lines };
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
const isText = (value: unknown): value is string => typeof value === 'string';
const isNumber = (value: unknown) => typeof value === 'number' && Number.isFinite(value);
const isFlag = (value: unknown) => typeof value === 'boolean';

const orNull = (isValid: (value: unknown) => boolean) => (value: unknown) =>
  value === null || isValid(value);

const isListOf = <Item>(
  value: unknown,
  isItem: (item: unknown) => item is Item,
): value is readonly Item[] => Array.isArray(value) && value.every(isItem);

const isSentCart = (value: unknown): value is SentCart =>
  isRecord(value) &&
  isText(value.cartId) &&
  orNull(isText)(value.tenantId) &&
  isListOf(value.lines, isSentLine);

const isSentLine = (line: unknown): line is SentCart['lines'][number] =>
  isRecord(line) && isText(line.localId) && isNumber(line.quantity);

const isSentRound = (value: unknown): value is SentRound =>
  isSentCart(value) && isText(Object(value).orderId);

const isPayment = (value: unknown) =>
  isRecord(value) &&
  [value.offlineId, value.paymentMethodId].every(isText) &&
  [value.amount, value.tip ?? 0].every(isNumber);

const isPart = (value: unknown): value is SaleProgress['parts'][number] =>
  isRecord(value) &&
  [value.id, value.amount].every(isText) &&
  orNull(isText)(value.methodId) &&
  [value.sent, value.earlier].every((one) => one === undefined || isPayment(one));

const isRedemption = (value: unknown) =>
  isRecord(value) &&
  isText(value.loyaltyIdentifier) &&
  isRecord(value.loyaltyDraft) &&
  isNumber(value.loyaltyDraft.credit);

const isBalance = (value: unknown) =>
  isRecord(value) &&
  [value.cartId, value.identifier].every(isText) &&
  [value.points, value.cashback].every(isNumber);

const isDetails = (value: unknown) =>
  isRecord(value) &&
  Object.values(value).every(orNull(isText)) &&
  Object.hasOwn(DINING_MODE_LABELS, String(value.diningMode));

const CHECKS: Record<keyof Progress, (value: unknown) => boolean> = {
  isAccount: isFlag,
  isSent: isFlag,
  isRefused: isFlag,
  createdWith: orNull(isDetails),
  waiterId: orNull(isText),
  tillIds: (value) => isListOf(value, isText),
  orderId: orNull(isText),
  locationId: orNull(isText),
  due: orNull(isNumber),
  hasDiscount: isFlag,
  hasExtras: isFlag,
  coupon: isText,
  redemption: orNull(isRedemption),
  loyaltyBefore: orNull(isBalance),
  hasSurcharge: isFlag,
  dueWithoutSurcharge: orNull(isNumber),
  paymentOfflineId: orNull(isText),
  payment: orNull(isPayment),
  parts: (value) => isListOf(value, isPart),
  giftCard: orNull(isPayment),
  isPartPaid: isFlag,
  isPaid: isFlag,
  isToldPaid: isFlag,
};
