import { AppPlaceholder } from '@/ui';

export default function CouriersRoute() {
  return <AppPlaceholder title="Repartidores" emoji="🌐" />;
}
