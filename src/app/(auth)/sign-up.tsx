/*
 * Shows the sign-up page, passing on 'invite' from the address.
 */
import { SignUpPage } from '@/features/account/sign-up/SignUpPage';
import { useTextParams } from '@/shell/useTextParams';

export default function SignUpRoute() {
  return <SignUpPage {...useTextParams('invite')} />;
}
