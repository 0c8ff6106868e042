import { AppPlaceholder } from '@/ui';

export default function NewInventoryItemRoute() {
  return <AppPlaceholder title="Nuevo insumo" emoji="📦" />;
}
