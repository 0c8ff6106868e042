import { AppPlaceholder } from '@/ui';

export default function InventoryAdjustmentsRoute() {
  return <AppPlaceholder title="Ajustes" emoji="📦" />;
}
