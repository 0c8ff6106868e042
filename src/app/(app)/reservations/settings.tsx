import { AppPlaceholder } from '@/ui';

export default function ReservationSettingsRoute() {
  return <AppPlaceholder title="Configuración" emoji="📅" />;
}
