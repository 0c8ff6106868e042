import { AppPlaceholder } from '@/ui';

export default function SalesByBranchReportRoute() {
  return <AppPlaceholder title="Comparativa Sucursales" emoji="📈" />;
}
