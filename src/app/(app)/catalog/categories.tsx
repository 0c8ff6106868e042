/*
 * Route entry that renders the categories page, adding no check itself.
 */
import { CategoriesPage } from '@/features/categories/CategoriesPage';

export default function CategoriesRoute() {
  return <CategoriesPage />;
}
