import { AppPlaceholder } from '@/ui';

export default function InventoryReceiveRoute() {
  return <AppPlaceholder title="Recepción" emoji="📦" />;
}
