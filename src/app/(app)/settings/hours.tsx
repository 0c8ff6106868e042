import { AppPlaceholder } from '@/ui';

export default function OpeningHoursRoute() {
  return <AppPlaceholder title="Horario de atención" emoji="⚙️" />;
}
