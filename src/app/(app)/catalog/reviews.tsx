/*
 * Shows the reviews page to those who pass the CATALOG_VIEW check; a returned address replaces the
 * page with a redirect.
 */
import { Redirect } from 'expo-router';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { ReviewsPage } from '@/features/reviews/ReviewsPage';

export default function CatalogReviewsRoute() {
  const redirect = useRequirePermission(PERMISSIONS.CATALOG_VIEW);
  return redirect ? <Redirect href={redirect} /> : <ReviewsPage />;
}
