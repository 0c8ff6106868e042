import { AppPlaceholder } from '@/ui';

export default function KdsRoute() {
  return <AppPlaceholder title="Cocina" emoji="🔥" />;
}
