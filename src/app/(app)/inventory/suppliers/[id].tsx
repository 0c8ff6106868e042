import { AppPlaceholder } from '@/ui';

export default function SupplierDetailRoute() {
  return <AppPlaceholder title="Proveedor" emoji="🚚" />;
}
