import { AppPlaceholder } from '@/ui';

export default function CrossCashierReportRoute() {
  return <AppPlaceholder title="Cobros entre cajas" emoji="📈" />;
}
