import { AppPlaceholder } from '@/ui';

export default function ProductModifiersRoute() {
  return <AppPlaceholder title="Extras del producto" emoji="📖" />;
}
