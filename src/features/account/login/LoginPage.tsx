/*
 * Places the login form in the shared shell and hands its options on unchanged.
 */
import { AuthShell } from '../kit/AuthShell';
import { LoginForm } from './LoginForm';
import type { LoginOptions } from './useLoginFormState';

export function LoginPage(options: LoginOptions) {
  return (
    <AuthShell>
      <LoginForm {...options} />
    </AuthShell>
  );
}
