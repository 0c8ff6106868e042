import { AppPlaceholder } from '@/ui';

export default function InventoryMovementsRoute() {
  return <AppPlaceholder title="Movimientos" emoji="📦" />;
}
