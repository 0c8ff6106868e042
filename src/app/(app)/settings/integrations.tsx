import { AppPlaceholder } from '@/ui';

export default function IntegrationsRoute() {
  return <AppPlaceholder title="Integraciones (API)" emoji="⚙️" />;
}
