import { AppPlaceholder } from '@/ui';

export default function ReservationDetailRoute() {
  return <AppPlaceholder title="Reserva" emoji="📅" />;
}
