/*
 * Route entry that renders the recipes page, adding no check itself.
 */
import { RecipesPage } from '@/features/recipes/RecipesPage';

export default function RecipesRoute() {
  return <RecipesPage />;
}
