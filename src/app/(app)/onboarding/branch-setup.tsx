import { AppPlaceholder } from '@/ui';

export default function BranchSetupRoute() {
  return <AppPlaceholder title="Preparar sucursal" emoji="🧰" />;
}
