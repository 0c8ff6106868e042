/*
 * Chooses what an invitation link opens, by the account mode, inside one shared shell. While the
 * mode is unknown a spinner holds the form's place.
 */
import { Redirect } from 'expo-router';
import { useAccountMode } from '@/core/api/accountMode';
import { AuthShell } from '../kit/AuthShell';
import { AuthWaiting } from '../kit/AuthWaiting';
import { AcceptInviteForm } from './AcceptInviteForm';
import { AccountInviteScreen } from './AccountInviteScreen';

/** Opened by the link of an invitation. */
export function InvitePage({ token }: { token?: string }) {
  const mode = useAccountMode();
  // Stands after the hook, which must run on each render. An empty token counts as missing.
  if (!token) return <Redirect href="/(auth)/login" />;
  return (
    <AuthShell>
      {!mode && <AuthWaiting />}
      {mode === 'account' && <AccountInviteScreen token={token} />}
      {mode === 'legacy' && <AcceptInviteForm token={token} />}
    </AuthShell>
  );
}
