import { AppPlaceholder } from '@/ui';

export default function ProductsPage() {
  return <AppPlaceholder title="Productos" emoji="📖" />;
}
