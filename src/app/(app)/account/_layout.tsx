/*
 * Wraps the account screens in a stack that receives the auth redirect.
 */
import { useRequireAuth } from '@/core/permissions/routeGuards';
import { SubAppStack } from '@/shell/SubAppStack';

export default function AccountLayout() {
  return <SubAppStack redirect={useRequireAuth()} />;
}
