import { usePathname } from 'expo-router';
import { useAppRouteGuard } from '@/core/permissions/routeGuards';
import { SubAppStack } from '@/shell/SubAppStack';

/** Old addresses of the account screens, which are open to everybody. */
const UNGUARDED_PATHS = ['/settings/account', '/settings/sessions'];

export default function SettingsLayout() {
  return UNGUARDED_PATHS.includes(usePathname()) ? <SubAppStack /> : <GuardedStack />;
}

function GuardedStack() {
  return <SubAppStack redirect={useAppRouteGuard('/settings')} />;
}
