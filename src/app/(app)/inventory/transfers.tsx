import { AppPlaceholder } from '@/ui';

export default function InventoryTransfersRoute() {
  return <AppPlaceholder title="Transferencias" emoji="📦" />;
}
