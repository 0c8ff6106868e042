import { AppPlaceholder } from '@/ui';

export default function CashVarianceReportRoute() {
  return <AppPlaceholder title="Caja / Arqueo" emoji="📈" />;
}
