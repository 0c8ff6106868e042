/*
 * Catalog's index route, which renders the product list without further checks.
 */
import { ProductsPage } from '@/features/products/list/ProductsPage';

export default function ProductsRoute() {
  return <ProductsPage />;
}
