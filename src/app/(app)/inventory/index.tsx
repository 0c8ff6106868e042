import { AppPlaceholder } from '@/ui';

export default function InventoryOverviewPage() {
  return <AppPlaceholder title="Inventario" emoji="📦" />;
}
