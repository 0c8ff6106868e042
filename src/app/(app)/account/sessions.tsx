/*
 * Route entry that renders the sessions page without its own check.
 */
import { SessionsPage } from '@/features/account/sessions/SessionsPage';

export default function SessionsRoute() {
  return <SessionsPage />;
}
