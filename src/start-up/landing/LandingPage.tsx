/*
 * Redirects the signed-in user to a starting screen, or draws a spinner or a notice where no
 * redirect fits yet. The checks go from the broadest to the narrowest: user, kind of user, branch,
 * unfinished setup, and last the apps. Each one relies on those before it, so their order matters.
 */
import { Redirect } from 'expo-router';
import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useFilteredNavigationData } from '@/core/navigation/navFilter';
import { useCurrentBranchId, useCurrentUser } from '@/core/session/currentUserStore';
import { useOpenSetup } from '@/domain/branches/setup/openSetup';
import { peekLastApp, readLastApp } from '@/shell/lastApp';
import { Screen, Spinner, Text } from '@/ui';
import { colors } from '@/ui/tokens';
import { LandingNotice } from './LandingNotice';
import { landingRoute } from './landingRoute';
import { NoAppsPage } from './NoAppsPage';

/** Decides where a signed-in user begins to work. */
export function LandingPage() {
  const user = useCurrentUser();
  const branchId = useCurrentBranchId();
  const apps = useFilteredNavigationData();
  const lastAppId = useLastApp();
  // Hooks must run in the same order on every render, so all of them come before the first return,
  // and this one may get an undefined id.
  const openSetup = useOpenSetup(user?.id);
  if (!user) return <Redirect href="/(auth)/login" />;
  if (user.userType === 'SUPER_ADMIN') return <PlatformNotice />;
  if (!branchId) return <Redirect href="/(app)/select-branch" />;
  // Undefined means not answered yet, while a null `lastAppId` is an answer. Going on too early
  // would open the first app instead of the last one used.
  if (lastAppId === undefined || openSetup === undefined) return <Waiting />;
  // A setup left open in another branch does not hold up work in this one.
  if (openSetup === branchId) return <Redirect href={setupRoute(openSetup)} />;
  const route = landingRoute(apps, lastAppId);
  return route ? <Redirect href={route} /> : <NoAppsPage />;
}

const setupRoute = (branchId: string) =>
  ({ pathname: '/(app)/onboarding/branch-setup', params: { branchId, first: '1' } }) as const;

/** Undefined until the device has answered. */
function useLastApp() {
  // `peekLastApp` is passed uncalled, so React runs it for the first render alone. If it knows the
  // answer, the effect reads nothing.
  const [lastAppId, setLastAppId] = useState(peekLastApp);
  const isUnknown = lastAppId === undefined;
  useEffect(() => {
    if (isUnknown) void readLastApp().then(setLastAppId);
  }, [isUnknown]);
  return lastAppId;
}

function Waiting() {
  return (
    <Screen scroll={false} contentStyle={styles.center}>
      <Spinner color={colors.accent} />
    </Screen>
  );
}

function PlatformNotice() {
  return (
    <LandingNotice isDeadEnd>
      <Text variant="heading" role="heading" style={styles.centred}>
        Panel de plataforma
      </Text>
      <Text tone="muted" style={styles.centred}>
        Los negocios de la plataforma se administran en la web. Esta app es para operar un negocio.
      </Text>
    </LandingNotice>
  );
}

const styles = StyleSheet.create({
  center: { alignItems: 'center', justifyContent: 'center' },
  centred: { textAlign: 'center' },
});
