import { AppPlaceholder } from '@/ui';

export default function ProductFormPage() {
  return <AppPlaceholder title="Nuevo producto" emoji="📖" />;
}
