/*
 * Places the password recovery form inside `AuthShell`.
 */
import { AuthShell } from '../kit/AuthShell';
import { ForgotPasswordForm } from './ForgotPasswordForm';

export const ForgotPasswordPage = () => (
  <AuthShell>
    <ForgotPasswordForm />
  </AuthShell>
);
