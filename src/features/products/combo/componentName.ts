/*
 * Names a component for display, falling back to a generic word when its product name is missing
 * or empty.
 */
import type { BundleItem } from '@/domain/catalog/products/types';

export const componentName = ({ childProductName }: Pick<BundleItem, 'childProductName'>) =>
  childProductName || 'Producto';
