import { AppPlaceholder } from '@/ui';

export default function CashierPerformanceReportRoute() {
  return <AppPlaceholder title="Rendimiento por Cajero" emoji="📈" />;
}
