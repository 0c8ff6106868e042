import { AppPlaceholder } from '@/ui';

export default function AppsHubRoute() {
  return <AppPlaceholder title="Aplicaciones" emoji="⚙️" />;
}
