import { AppPlaceholder } from '@/ui';

export default function PurchaseOrdersRoute() {
  return <AppPlaceholder title="Órdenes de Compra" emoji="📦" />;
}
