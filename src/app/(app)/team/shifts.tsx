import { AppPlaceholder } from '@/ui';

export default function TeamShiftsRoute() {
  return <AppPlaceholder title="Turnos de Personal" emoji="👥" />;
}
