import type { Product } from '@/domain/catalog/products/types';

/** What a product has to be asked before it is a line: "quick" ones no more than how many. */
type ProductAddKind = 'weight' | 'open' | 'quick' | 'config';

export function productAddKind({
  productType,
  hasModifiers,
  sellBy,
}: Pick<Product, 'productType' | 'hasModifiers' | 'sellBy'>): ProductAddKind {
  if (productType !== 'SIMPLE' || hasModifiers) return 'config';
  if (sellBy === 'WEIGHT') return 'weight';
  return sellBy === 'OPEN' ? 'open' : 'quick';
}
