import { AppPlaceholder } from '@/ui';

export default function SuppliersRoute() {
  return <AppPlaceholder title="Proveedores" emoji="📦" />;
}
