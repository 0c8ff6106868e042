import type { Product } from '@/domain/catalog/products/types';

/** What a product has to be asked before it is a line: "quick" ones no more than how many. */
type ProductAddKind = 'weight' | 'open' | 'quick' | 'config';

export function productAddKind({
  productType,
  hasModifiers,
  sellBy,
}: Pick<Product, 'productType' | 'hasModifiers' | 'sellBy'>): ProductAddKind {
  const hasChoices = hasModifiers || productType === 'VARIANTED' || productType === 'BUNDLE';
  if (!hasChoices && sellBy === 'WEIGHT') return 'weight';
  if (!hasChoices && sellBy === 'OPEN') return 'open';
  return hasChoices || productType === 'SERVICE' ? 'config' : 'quick';
}
