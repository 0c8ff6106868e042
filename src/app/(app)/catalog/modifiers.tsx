import { AppPlaceholder } from '@/ui';

export default function CatalogModifiersRoute() {
  return <AppPlaceholder title="Extras y Opcionales" emoji="📖" />;
}
