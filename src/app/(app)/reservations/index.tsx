import { AppPlaceholder } from '@/ui';

export default function ReservationsListRoute() {
  return <AppPlaceholder title="Lista" emoji="📅" />;
}
