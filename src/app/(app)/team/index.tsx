import { AppPlaceholder } from '@/ui';

export default function UsersListRoute() {
  return <AppPlaceholder title="Usuarios" emoji="👥" />;
}
