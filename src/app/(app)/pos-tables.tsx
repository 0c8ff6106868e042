/*
 * Shows the tables page behind POS_CREATE_ORDER; an address returned by the check is followed
 * instead.
 */
import { Redirect } from 'expo-router';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { TablesPage } from '@/features/tables/TablesPage';

export default function PosTablesRoute() {
  const redirect = useRequirePermission('POS_CREATE_ORDER');
  return redirect ? <Redirect href={redirect} /> : <TablesPage />;
}
