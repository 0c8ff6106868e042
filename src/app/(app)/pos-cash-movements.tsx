/*
 * Shows cash movements behind POS_OPEN_SESSION, the same key as the till page; a returned address
 * causes a redirect.
 */
import { Redirect } from 'expo-router';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { CashMovementsPage } from '@/features/till/movements/CashMovementsPage';

export default function PosCashMovementsRoute() {
  const redirect = useRequirePermission('POS_OPEN_SESSION');
  return redirect ? <Redirect href={redirect} /> : <CashMovementsPage />;
}
