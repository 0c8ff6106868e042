import { AppPlaceholder } from '@/ui';

export default function BranchSettingsRoute() {
  return <AppPlaceholder title="Datos de la sucursal" emoji="⚙️" />;
}
