import { AppPlaceholder } from '@/ui';

export default function UserDetailRoute() {
  return <AppPlaceholder title="Usuario" emoji="👥" />;
}
