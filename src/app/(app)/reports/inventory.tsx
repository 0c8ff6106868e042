import { AppPlaceholder } from '@/ui';

export default function InventoryReportRoute() {
  return <AppPlaceholder title="Inventario" emoji="📈" />;
}
