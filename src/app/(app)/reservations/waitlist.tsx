import { AppPlaceholder } from '@/ui';

export default function WaitlistRoute() {
  return <AppPlaceholder title="Fila de espera" emoji="📅" />;
}
