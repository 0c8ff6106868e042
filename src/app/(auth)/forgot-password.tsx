/*
 * Shows the password recovery page, which takes nothing from the address.
 */
import { ForgotPasswordPage } from '@/features/account/recovery/ForgotPasswordPage';

export default function ForgotPasswordRoute() {
  return <ForgotPasswordPage />;
}
