import { AppPlaceholder } from '@/ui';

export default function CategoriesPage() {
  return <AppPlaceholder title="Categorías" emoji="📖" />;
}
