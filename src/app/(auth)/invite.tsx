/*
 * Shows the invitation page with the 'token' of its link.
 */
import { InvitePage } from '@/features/account/invitations/InvitePage';
import { useTextParams } from '@/shell/useTextParams';

export default function InviteRoute() {
  return <InvitePage {...useTextParams('token')} />;
}
