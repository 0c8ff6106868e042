import { AppPlaceholder } from '@/ui';

export default function ReportsIndexRoute() {
  return <AppPlaceholder title="Resumen" emoji="📈" />;
}
