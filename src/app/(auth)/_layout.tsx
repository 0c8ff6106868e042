/*
 * Puts the account feature's own layout around the sign-in screens.
 */
import { AuthLayout } from '@/features/account/AuthLayout';

export default function AuthRoutesLayout() {
  return <AuthLayout />;
}
