import type { BundleItem } from '@/domain/products/types';

export const componentName = ({ childProductName }: Pick<BundleItem, 'childProductName'>) =>
  childProductName || 'Producto';
