import { AppPlaceholder } from '@/ui';

export default function PosOnlineOrderDetailRoute() {
  return <AppPlaceholder title="Pedido en línea" emoji="🌐" />;
}
