import type { ProductVariant } from './types';

type Sold = Pick<ProductVariant, 'isActive' | 'isAvailableAtBranch' | 'price' | 'branchPrice'>;

/** What the active branch sells, at its price: the service charges that, whatever the general one is. */
export const variantsOnSale = <Variant extends Sold>(
  variants: readonly Variant[] = [],
): Variant[] =>
  variants
    .filter(({ isActive, isAvailableAtBranch = true }) => isActive && isAvailableAtBranch)
    .map((variant) => ({ ...variant, price: variant.branchPrice ?? variant.price }));
