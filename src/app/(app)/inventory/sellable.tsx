import { AppPlaceholder } from '@/ui';

export default function InventorySellableRoute() {
  return <AppPlaceholder title="¿Qué puedo vender?" emoji="📦" />;
}
