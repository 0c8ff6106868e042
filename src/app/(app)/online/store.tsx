import { AppPlaceholder } from '@/ui';

export default function OnlineStoreRoute() {
  return <AppPlaceholder title="Configuración Tienda" emoji="🌐" />;
}
