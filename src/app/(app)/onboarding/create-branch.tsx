import { AppPlaceholder } from '@/ui';

export default function CreateBranchRoute() {
  return <AppPlaceholder title="Crear sucursal" emoji="🏗️" />;
}
