import { AppPlaceholder } from '@/ui';

export default function PosOnlineOrdersRoute() {
  return <AppPlaceholder title="Pedidos en línea" emoji="🌐" />;
}
