/*
 * Route entry that renders the new product page without parameters.
 */
import { NewProductPage } from '@/features/products/wizard/NewProductPage';

export default function NewProductRoute() {
  return <NewProductPage />;
}
