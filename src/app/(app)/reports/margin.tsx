import { AppPlaceholder } from '@/ui';

export default function MarginReportRoute() {
  return <AppPlaceholder title="Margen" emoji="📈" />;
}
