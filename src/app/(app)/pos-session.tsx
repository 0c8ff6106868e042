import { Redirect } from 'expo-router';
import { useRequirePermission } from '@/core/permissions/routeGuards';
import { TillPage } from '@/features/till/TillPage';

export default function PosSessionRoute() {
  const redirect = useRequirePermission('POS_OPEN_SESSION');
  return redirect ? <Redirect href={redirect} /> : <TillPage />;
}
