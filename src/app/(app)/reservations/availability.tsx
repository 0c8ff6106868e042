import { AppPlaceholder } from '@/ui';

export default function AvailabilityRoute() {
  return <AppPlaceholder title="Disponibilidad" emoji="📅" />;
}
