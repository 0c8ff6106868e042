import { AppPlaceholder } from '@/ui';

export default function BranchesListRoute() {
  return <AppPlaceholder title="Sucursales" emoji="⚙️" />;
}
