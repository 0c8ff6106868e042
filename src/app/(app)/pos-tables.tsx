import { AppPlaceholder } from '@/ui';

export default function PosTablesRoute() {
  return <AppPlaceholder title="Mesas y Salón" emoji="⚡" />;
}
