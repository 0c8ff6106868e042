/*
 * Opens the variants page for one product, remounting it when the id changes.
 */
import { ProductVariantsPage } from '@/features/products/variants/ProductVariantsPage';
import { useTextParams } from '@/shell/useTextParams';

export default function ProductVariantsRoute() {
  const { id = '' } = useTextParams('id');
  return <ProductVariantsPage key={id} id={id} />;
}
