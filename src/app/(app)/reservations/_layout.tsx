/*
 * Wraps the reservation screens in a stack that receives the area guard's redirect.
 */
import { useAppRouteGuard } from '@/core/permissions/routeGuards';
import { SubAppStack } from '@/shell/SubAppStack';

export default function ReservationsLayout() {
  return <SubAppStack redirect={useAppRouteGuard('/reservations')} />;
}
