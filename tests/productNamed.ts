import { plainProduct } from '#demo/records/catalog';
import type { Product } from '@/domain/catalog/products/types';

/** A product as the app gets it: one unit costs $2.000, and there is nothing to choose. */
export const productNamed = (name: string, more: Partial<Product> = {}): Product => ({
  ...plainProduct(),
  id: name,
  name,
  defaultPrice: '2000.00',
  hasModifiers: false,
  sellBy: 'UNIT',
  measureUnit: null,
  isAvailableAtBranch: true,
  ...more,
});
