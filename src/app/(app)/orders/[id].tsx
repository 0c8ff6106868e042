import { AppPlaceholder } from '@/ui';

export default function OrderDetailRoute() {
  return <AppPlaceholder title="Detalle del pedido" emoji="🧾" />;
}
