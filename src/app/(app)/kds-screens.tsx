import { AppPlaceholder } from '@/ui';

export default function KdsScreensRoute() {
  return <AppPlaceholder title="Configurar Pantallas" emoji="🔥" />;
}
