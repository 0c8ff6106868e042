import { AppPlaceholder } from '@/ui';

export default function OnlineFollowersRoute() {
  return <AppPlaceholder title="Seguidores" emoji="🌐" />;
}
