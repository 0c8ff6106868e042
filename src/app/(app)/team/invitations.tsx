import { AppPlaceholder } from '@/ui';

export default function InvitationsListRoute() {
  return <AppPlaceholder title="Invitaciones" emoji="👥" />;
}
