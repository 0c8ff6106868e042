import { AppPlaceholder } from '@/ui';

export default function InventoryProductionRoute() {
  return <AppPlaceholder title="Recetas de producción" emoji="📦" />;
}
