import type { Promotion, PromotionRule } from './promotion';

/** What promotions ask of a line. */
export type PromotedLine = {
  productId: string;
  /** The product's category, and the one above it. */
  categoryIds: readonly string[];
  quantity: number;
};

type Sale = { lines: readonly PromotedLine[]; subtotal: number };

/**
 * Whether a sale meets what a promotion asks for. How much it takes off, and which of several count, is the
 * server's to say.
 */
export function mayApply({ type, conditions, rewards }: Promotion, { lines, subtotal }: Sale) {
  const unitsOf = (products: unknown, categories?: unknown) =>
    lines
      .filter(
        ({ productId, categoryIds }) =>
          idsIn(products).includes(productId) ||
          categoryIds.some((id) => idsIn(categories).includes(id)),
      )
      .reduce((count, { quantity }) => count + quantity, 0);

  if (type === 'FREE_ITEM') {
    const { triggerProductIds, triggerCategoryIds, minTriggerQuantity } = conditions;
    const hasTrigger = idsIn(triggerProductIds).length + idsIn(triggerCategoryIds).length > 0;
    const isTriggered =
      !hasTrigger ||
      unitsOf(triggerProductIds, triggerCategoryIds) >= atLeastOne(minTriggerQuantity);
    return isTriggered && unitsOf(rewards.freeProductIds) > 0;
  }
  if (!(Number(rewards.discountValue) > 0)) return false;
  // What was written by hand only the server understands, and nobody hears of a discount that doesn't come.
  if (type === 'CUSTOM' && Object.keys(conditions).some((name) => name !== 'minOrderAmount')) {
    return false;
  }
  switch (type) {
    case 'ORDER_DISCOUNT':
    case 'CUSTOM':
      return subtotal > 0 && subtotal >= (Number(conditions.minOrderAmount) || 0);
    case 'ITEM_DISCOUNT':
      return (
        unitsOf(conditions.productIds, conditions.categoryIds) >= atLeastOne(conditions.minQuantity)
      );
    case 'BUY_X_GET_Y':
      return hasBoth(conditions, unitsOf);
    default:
      return false;
  }
}

/** One unit is not both bought and received. */
function hasBoth(
  { buyProductIds, buyQuantity, getProductIds, getQuantity }: PromotionRule,
  unitsOf: (products: unknown) => number,
) {
  const bought = atLeastOne(buyQuantity);
  const received = atLeastOne(getQuantity);
  const either = [...idsIn(buyProductIds), ...idsIn(getProductIds)];
  return (
    unitsOf(buyProductIds) >= bought &&
    unitsOf(getProductIds) >= received &&
    unitsOf(either) >= bought + received
  );
}

const idsIn = (stored: unknown): readonly unknown[] => (Array.isArray(stored) ? stored : []);

const atLeastOne = (stored: unknown) => Math.max(1, Number(stored) || 1);
