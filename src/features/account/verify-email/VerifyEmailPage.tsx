/*
 * Shows the code form within the sign-in shell, or redirects to the login where the address or the
 * token `vt` is absent or empty.
 */
import { Redirect } from 'expo-router';
import { AuthShell } from '../kit/AuthShell';
import { VerifyEmailForm } from './VerifyEmailForm';

type VerifyEmailPageProps = { email?: string; vt?: string; invite?: string };

export function VerifyEmailPage({ email, vt, invite }: VerifyEmailPageProps) {
  if (!email || !vt) return <Redirect href="/(auth)/login" />;
  return (
    <AuthShell>
      <VerifyEmailForm email={email} verificationToken={vt} invite={invite} />
    </AuthShell>
  );
}
