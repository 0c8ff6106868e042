import { AppPlaceholder } from '@/ui';

export default function RolesListRoute() {
  return <AppPlaceholder title="Roles y Permisos" emoji="👥" />;
}
