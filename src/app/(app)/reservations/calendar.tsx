import { AppPlaceholder } from '@/ui';

export default function ReservationCalendarRoute() {
  return <AppPlaceholder title="Calendario" emoji="📅" />;
}
