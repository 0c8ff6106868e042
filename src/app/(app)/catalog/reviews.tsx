import { AppPlaceholder } from '@/ui';

export default function CatalogReviewsRoute() {
  return <AppPlaceholder title="Reseñas" emoji="📖" />;
}
