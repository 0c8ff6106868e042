import { AppPlaceholder } from '@/ui';

export default function ProductDetailRoute() {
  return <AppPlaceholder title="Producto" emoji="📖" />;
}
