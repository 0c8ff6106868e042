import { Decimal } from 'decimal.js';
import type { Service } from '../engine/service';
import type { Promotion, PromotionCode } from '../records/promotions';
import type { Adjustment, Order, OrderItem } from '../records/sales';
import { rowsOf, type State } from '../state';
import { adjustmentAmount } from './pricing';

type Sale = Pick<Order, 'tenantId' | 'items'>;
type Discount = Pick<Adjustment, 'mode' | 'value'>;
/** What a promotion takes off a sale, and off which of its lines. */
export type Deduction = {
  promotion: Promotion;
  amount: Decimal;
  discounts: (Discount & { orderItemId: string | null })[];
};

const sumOf = (amounts: Decimal[]) => amounts.reduce((sum, one) => sum.plus(one), new Decimal(0));
const totalOf = (items: readonly OrderItem[]) =>
  sumOf(items.map(({ lineTotal }) => new Decimal(lineTotal)));
const countOf = (items: readonly OrderItem[]) =>
  items.reduce((count, { quantity }) => count + quantity, 0);

export const isWithin = (from: string | null, to: string | null, now: string): boolean =>
  (!from || from <= now) && (!to || now <= to);

const discountOf = ({ rewards }: Promotion): Discount => ({
  mode: rewards.discountType ?? 'PERCENT',
  value: String(rewards.discountValue ?? 0),
});

/** Never more than there is to pay for. */
const takenOff = (base: Decimal, discount: Discount) =>
  Decimal.min(base, adjustmentAmount(discount, base));

/** The lines with one of the products, or of the categories and what lies below them. */
function linesWith(
  state: State,
  items: readonly OrderItem[],
  { products = [], categories = [] }: { products?: string[]; categories?: string[] },
): OrderItem[] {
  return items.filter(({ productId }) => {
    const category = state.categories.get(state.products.get(productId)?.categoryId ?? '');
    return (
      products.includes(productId) ||
      (category && categories.includes(category.id)) ||
      (category?.parentId && categories.includes(category.parentId))
    );
  });
}

type Unit = { itemId: string; productId: string; price: Decimal };

/** One entry for each unit sold, the cheapest first. */
const unitsOf = (items: readonly OrderItem[]): Unit[] =>
  items
    .flatMap(({ id, productId, quantity, lineTotal }) =>
      Array.from({ length: quantity }, () => ({
        itemId: id,
        productId,
        price: new Decimal(lineTotal).dividedBy(quantity),
      })),
    )
    .sort((a, b) => a.price.comparedTo(b.price));

/** Takes as many units out of the list, or none where there are too few. */
function take(units: Unit[], from: 'cheapest' | 'dearest', products: string[], count: number) {
  const fitting = units.filter(({ productId }) => products.includes(productId));
  if (fitting.length < count) return null;
  const taken = from === 'cheapest' ? fitting.slice(0, count) : fitting.slice(-count);
  for (const unit of taken) units.splice(units.indexOf(unit), 1);
  return taken;
}

/** "2x1": the customer pays the dearer ones, as often as the sale has all that it takes. */
function buyAndGet({ conditions }: Promotion, items: readonly OrderItem[]): Unit[] {
  const { buyProductIds = [], buyQuantity = 1, getProductIds = [], getQuantity = 1 } = conditions;
  const units = unitsOf(items);
  const received: Unit[] = [];
  while (take(units, 'dearest', buyProductIds, buyQuantity)) {
    const gifts = take(units, 'cheapest', getProductIds, getQuantity);
    if (!gifts) break;
    received.push(...gifts);
  }
  return received;
}

function freeItems(state: State, promotion: Promotion, items: readonly OrderItem[]): Unit[] {
  const { triggerProductIds: products, triggerCategoryIds: categories } = promotion.conditions;
  const { freeProductIds = [], freeQuantity = 1 } = promotion.rewards;
  const isTriggered =
    !(products?.length || categories?.length) ||
    countOf(linesWith(state, items, { products, categories })) >=
      (promotion.conditions.minTriggerQuantity ?? 1);
  if (!isTriggered) return [];
  const gifts = unitsOf(items).filter(({ productId }) => freeProductIds.includes(productId));
  return gifts.slice(0, freeQuantity);
}

/** The units that a promotion of single dishes makes cheaper. */
function cheaperUnits(state: State, promotion: Promotion, items: readonly OrderItem[]): Unit[] {
  if (promotion.type === 'FREE_ITEM') return freeItems(state, promotion, items);
  if (promotion.type === 'BUY_X_GET_Y') return buyAndGet(promotion, items);
  const { productIds: products, categoryIds: categories, minQuantity = 1 } = promotion.conditions;
  const lines = linesWith(state, items, { products, categories });
  return countOf(lines) < minQuantity ? [] : unitsOf(lines);
}

const pricesOf = (units: readonly Unit[]) => sumOf(units.map(({ price }) => price));

/** Shares an amount out to the lines of those units, as far as each costs something. */
function shareOut(amount: Decimal, units: readonly Unit[]): Deduction['discounts'] {
  const worth = pricesOf(units);
  let left = amount;
  const itemIds = [...new Set(units.map(({ itemId }) => itemId))];
  return itemIds.map((orderItemId, index) => {
    const own = pricesOf(units.filter(({ itemId }) => itemId === orderItemId));
    const isLast = index === itemIds.length - 1;
    const share = isLast ? left : amount.times(own).dividedBy(worth).toDecimalPlaces(0);
    left = left.minus(share);
    return { orderItemId, mode: 'FIXED', value: share.toFixed(2) };
  });
}

/**
 * What the promotion comes to on these lines; 0 where they don't meet its conditions. `isWhole` where the sale has no
 * others, and none will follow that it doesn't count for.
 */
function deduct(
  state: State,
  promotion: Promotion,
  items: readonly OrderItem[],
  isWhole: boolean,
): Deduction {
  const { type, conditions } = promotion;
  const discount = discountOf(promotion);
  if (type === 'FREE_ITEM' || type === 'BUY_X_GET_Y' || type === 'ITEM_DISCOUNT') {
    const units = cheaperUnits(state, promotion, items);
    const worth = pricesOf(units);
    const amount = type === 'FREE_ITEM' ? worth : takenOff(worth, discount);
    return { promotion, amount, discounts: shareOut(amount, units) };
  }
  const total = totalOf(items);
  const isEnough = total.greaterThanOrEqualTo(conditions.minOrderAmount ?? 0);
  const amount = isEnough ? takenOff(total, discount) : new Decimal(0);
  // A percentage stays one, so that it follows what is ordered later.
  const discounts = isWhole
    ? [{ orderItemId: null, ...discount }]
    : shareOut(amount, unitsOf(items));
  return { promotion, amount, discounts };
}

function excludes(one: Promotion, other: Promotion): boolean {
  if (one.stackable) return false;
  return !one.exclusiveGroup || one.exclusiveGroup === other.exclusiveGroup;
}

const isOffered = ({ isActive, salesChannel }: Promotion) =>
  isActive && salesChannel !== 'COMMERCE';

/** Guests go by what was on the board when they ordered. */
const wasInForce = ({ startsAt, endsAt }: Promotion, { createdAt }: OrderItem) =>
  isWithin(startsAt, endsAt, createdAt);

const codesOf = (state: State, { tenantId, id }: Promotion): PromotionCode[] =>
  rowsOf(state.promotionCodes, tenantId).filter(
    ({ promotionId, deletedAt }) => promotionId === id && !deletedAt,
  );

/** What a sale at the till gets taken off. With `code`, also the promotion that it unlocks. */
export function deductionsFor(
  { state }: Pick<Service, 'state'>,
  sale: Sale,
  code: PromotionCode | undefined,
): Deduction[] {
  const chosen: Deduction[] = [];
  const offered = rowsOf(state.promotions, sale.tenantId)
    .filter(isOffered)
    .filter(
      (promotion) => promotion.id === code?.promotionId || codesOf(state, promotion).length === 0,
    )
    .sort((a, b) => a.priority - b.priority);
  for (const promotion of offered) {
    const rivals = chosen
      .map((other) => other.promotion)
      .filter((other) => excludes(promotion, other) || excludes(other, promotion));
    // Happy hours that follow each other exclude each other only at the same hour.
    const items = sale.items.filter(
      (item) => wasInForce(promotion, item) && !rivals.some((rival) => wasInForce(rival, item)),
    );
    const isWhole = !promotion.endsAt && items.length === sale.items.length;
    const deduction = deduct(state, promotion, items, isWhole);
    if (deduction.amount.greaterThan(0)) chosen.push(deduction);
  }
  return chosen;
}

/** The orders that a code was used on. */
const ordersWith = (state: State, { id, tenantId }: PromotionCode): Order[] =>
  rowsOf(state.orders, tenantId).filter(
    ({ promotionCodeId, status }) =>
      promotionCodeId === id && status !== 'CANCELLED' && status !== 'VOIDED',
  );

export const usesOf = (state: State, code: PromotionCode): number => ordersWith(state, code).length;

type Customer = { orderId?: string; customerId?: string | null };

/** The code that somebody typed, or why it is good for nothing now. */
export function codeTyped(
  { state, clock }: Service,
  tenantId: string,
  typed: string,
  { orderId, customerId }: Customer = {},
): PromotionCode | string {
  const code = rowsOf(state.promotionCodes, tenantId).find(
    (one) => one.code === typed.trim().toUpperCase() && !one.deletedAt,
  );
  if (!code) return 'El cupón no existe.';
  const promotion = state.promotions.get(code.promotionId);
  const now = clock.iso();
  if (!code.isActive || !promotion?.isActive) return 'El cupón ya no está activo.';
  if (promotion.salesChannel === 'COMMERCE') return 'El cupón es solo para la tienda online.';
  if ([code.validFrom, promotion.startsAt].some((from) => from && from > now)) {
    return 'El cupón todavía no está vigente.';
  }
  if ([code.validTo, promotion.endsAt].some((to) => to && to < now)) return 'El cupón venció.';
  const others = ordersWith(state, code).filter(({ id }) => id !== orderId);
  const ownUses = others.filter((order) => customerId && order.customerId === customerId).length;
  if (others.length >= (code.maxUses ?? Number.POSITIVE_INFINITY)) return 'El cupón ya se agotó.';
  if (ownUses >= (code.maxUsesPerCustomer ?? Number.POSITIVE_INFINITY)) {
    return 'El cliente ya usó este cupón.';
  }
  return code;
}
