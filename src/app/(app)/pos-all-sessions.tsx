import { AppPlaceholder } from '@/ui';

export default function PosAllSessionsRoute() {
  return <AppPlaceholder title="Supervisión de cajas" emoji="⚡" />;
}
