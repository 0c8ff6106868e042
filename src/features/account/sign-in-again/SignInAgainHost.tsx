import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { queryClient } from '@/core/cache/queryClient';
import { useCurrentUserStore, useIsSessionOver } from '@/core/session/currentUserStore';
import { connectSocket } from '@/domain/live/realtime/socket';
import { lateCode } from '@/platform/screenCode/lateCode';
import { useLateCode } from '@/ui/late/useLateCode';
import { Layer, useLayerPresence } from '@/ui/overlay/Layer';
import { authColors } from '@/ui/tokens';
import { takeAuthLanding } from '../authLanding';

const page = lateCode(async () => (await import('./SignInAgainPage')).SignInAgainPage);

/**
 * Covers everything once the service has ended the session of somebody who was typing. Their work is still there
 * when they come back, and nobody else sees it.
 */
export function SignInAgainHost() {
  const isOver = useIsSessionOver();
  useEffect(() => {
    if (!isOver) return;
    const { user } = useCurrentUserStore.getState();
    return () => {
      if (useCurrentUserStore.getState().user?.id === user?.id) goOn();
    };
  }, [isOver]);
  return (
    <Layer visible={isOver} onBack={() => undefined}>
      <Cover />
    </Layer>
  );
}

/** The screens are all as they were, only older. */
function goOn() {
  takeAuthLanding();
  connectSocket();
  void queryClient.invalidateQueries();
}

function Cover() {
  const { isShown, remove } = useLayerPresence();
  useEffect(() => {
    if (!isShown) remove();
  }, [isShown, remove]);
  const { part: Page } = useLateCode(page);
  return <View style={styles.cover}>{Page ? <Page /> : null}</View>;
}

const styles = StyleSheet.create({ cover: { flex: 1, backgroundColor: authColors.bg } });
