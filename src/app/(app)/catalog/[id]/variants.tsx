import { AppPlaceholder } from '@/ui';

export default function ProductVariantsRoute() {
  return <AppPlaceholder title="Variantes" emoji="📖" />;
}
