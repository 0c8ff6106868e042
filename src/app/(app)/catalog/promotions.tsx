import { AppPlaceholder } from '@/ui';

export default function PromotionsRoute() {
  return <AppPlaceholder title="Promociones" emoji="📖" />;
}
