import { AppPlaceholder } from '@/ui';

export default function RecipesPage() {
  return <AppPlaceholder title="Recetas y Costos" emoji="📖" />;
}
