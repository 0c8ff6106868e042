import { AppPlaceholder } from '@/ui';

export default function OpeningCountsRoute() {
  return <AppPlaceholder title="Conteos y merma" emoji="📦" />;
}
