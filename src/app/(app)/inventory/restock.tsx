import { AppPlaceholder } from '@/ui';

export default function InventoryRestockRoute() {
  return <AppPlaceholder title="Reponer" emoji="📦" />;
}
