import { AppPlaceholder } from '@/ui';

export default function InventoryItemDetailRoute() {
  return <AppPlaceholder title="Insumo" emoji="📦" />;
}
