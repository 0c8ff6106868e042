import type { ProductVariant, VariantBranchPrice } from './types';

/** A variant as the branch sells it. `price` stays the general one, which the office changes. */
export function atBranch(
  variant: ProductVariant,
  prices: readonly VariantBranchPrice[],
  branchId: string | null | undefined,
): ProductVariant {
  const own = prices.findLast(({ locationId }) => locationId === branchId);
  return own
    ? { ...variant, branchPrice: own.price, isAvailableAtBranch: own.isAvailable }
    : variant;
}
