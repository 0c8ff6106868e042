/*
 * Picks the sign-up by account mode: a waiting view while there is no mode yet, the account form
 * with the invite for 'account', and the form in steps, which takes no invite, for 'legacy'.
 */
import { useAccountMode } from '@/core/api/accountMode';
import { AuthShell } from '../kit/AuthShell';
import { AuthWaiting } from '../kit/AuthWaiting';
import { CreateAccountForm } from './CreateAccountForm';
import { SignUpForm } from './SignUpForm';

export function SignUpPage({ invite }: { invite?: string }) {
  const mode = useAccountMode();
  return (
    <AuthShell>
      {!mode && <AuthWaiting />}
      {mode === 'account' && <CreateAccountForm invite={invite} />}
      {mode === 'legacy' && <SignUpForm />}
    </AuthShell>
  );
}
