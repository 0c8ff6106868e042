/*
 * Passes the path id to the product detail page, using an empty string when absent.
 */
import { ProductDetailPage } from '@/features/products/detail/ProductDetailPage';
import { useTextParams } from '@/shell/useTextParams';

export default function ProductDetailRoute() {
  const { id = '' } = useTextParams('id');
  return <ProductDetailPage id={id} />;
}
