/*
 * Route entry that renders the account page without its own check.
 */
import { AccountPage } from '@/features/account/profile/AccountPage';

export default function AccountRoute() {
  return <AccountPage />;
}
