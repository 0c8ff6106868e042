import { AppPlaceholder } from '@/ui';

export default function ProductEditRoute() {
  return <AppPlaceholder title="Editar producto" emoji="📖" />;
}
