import { AppPlaceholder } from '@/ui';

export default function ProductInventoryRoute() {
  return <AppPlaceholder title="Inventario del producto" emoji="📖" />;
}
