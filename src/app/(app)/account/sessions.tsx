import { AppPlaceholder } from '@/ui';

export default function SessionsRoute() {
  return <AppPlaceholder title="Sesiones activas" emoji="👤" />;
}
