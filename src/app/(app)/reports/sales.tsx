import { AppPlaceholder } from '@/ui';

export default function SalesReportRoute() {
  return <AppPlaceholder title="Tendencia de Rurezo" emoji="📈" />;
}
