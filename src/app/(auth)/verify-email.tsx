/*
 * Shows the email verification page, given 'email', 'vt' and 'invite' from the address.
 */
import { VerifyEmailPage } from '@/features/account/verify-email/VerifyEmailPage';
import { useTextParams } from '@/shell/useTextParams';

export default function VerifyEmailRoute() {
  return <VerifyEmailPage {...useTextParams('email', 'vt', 'invite')} />;
}
