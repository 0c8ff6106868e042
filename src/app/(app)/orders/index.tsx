import { AppPlaceholder } from '@/ui';

export default function OrdersRoute() {
  return <AppPlaceholder title="Pedidos" emoji="⚡" />;
}
