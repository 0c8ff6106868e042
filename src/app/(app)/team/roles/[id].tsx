import { AppPlaceholder } from '@/ui';

export default function RolePermissionsRoute() {
  return <AppPlaceholder title="Permisos del rol" emoji="👥" />;
}
