/*
 * Opens the product editor, passing on an optional section.
 */
import { EditProductPage } from '@/features/products/wizard/EditProductPage';
import { useTextParams } from '@/shell/useTextParams';

export default function ProductEditRoute() {
  const { id = '', section } = useTextParams('id', 'section');
  // A new id remounts the editor; a new section does not.
  return <EditProductPage key={id} productId={id} section={section} />;
}
