import { AppPlaceholder } from '@/ui';

export default function PurchaseOrderDetailRoute() {
  return <AppPlaceholder title="Orden de compra" emoji="🚚" />;
}
