import { AppPlaceholder } from '@/ui';

export default function ActivityRoute() {
  return <AppPlaceholder title="Actividad" emoji="🔔" />;
}
