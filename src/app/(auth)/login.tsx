/*
 * Shows the login page with three optional hints from its address.
 */
import { LoginPage } from '@/features/account/login/LoginPage';
import { useTextParams } from '@/shell/useTextParams';

export default function LoginRoute() {
  return <LoginPage {...useTextParams('next', 'prefill', 'invite')} />;
}
