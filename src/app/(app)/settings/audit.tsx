import { AppPlaceholder } from '@/ui';

export default function AuditRoute() {
  return <AppPlaceholder title="Registro de actividad" emoji="⚙️" />;
}
