/*
 * Shows the promotions list unless the CATALOG_VIEW check yields an address, in which case it
 * redirects there.
 */
import { Redirect } from 'expo-router';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { PromotionsListPage } from '@/features/promotions/PromotionsListPage';

export default function PromotionsRoute() {
  const redirect = useRequirePermission('CATALOG_VIEW');
  return redirect ? <Redirect href={redirect} /> : <PromotionsListPage />;
}
