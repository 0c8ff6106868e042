import { AppPlaceholder } from '@/ui';

export default function OnlineWebsiteRoute() {
  return <AppPlaceholder title="Configuración Web" emoji="🌐" />;
}
