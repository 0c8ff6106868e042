import { AppPlaceholder } from '@/ui';

export default function InvitePage() {
  return <AppPlaceholder title="Invitación" emoji="💌" />;
}
