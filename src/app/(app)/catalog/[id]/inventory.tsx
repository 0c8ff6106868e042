/*
 * Opens a product's inventory, optionally starting at one variant.
 */
import { ProductInventoryPage } from '@/features/products/stock/ProductInventoryPage';
import { useTextParams } from '@/shell/useTextParams';

export default function ProductInventoryRoute() {
  const { id = '', variantId } = useTextParams('id', 'variantId');
  // The key omits variantId, so changing it alone does not remount.
  return <ProductInventoryPage key={id} id={id} initialVariantId={variantId} />;
}
