/*
 * Shows the page for joining by code, given 'code' from the address.
 */
import { JoinWithCodePage } from '@/features/account/invitations/JoinWithCodePage';
import { useTextParams } from '@/shell/useTextParams';

export default function JoinWithCodeRoute() {
  return <JoinWithCodePage {...useTextParams('code')} />;
}
