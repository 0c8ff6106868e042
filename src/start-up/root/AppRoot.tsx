/*
 * Waits for `useStartUp` and then draws the providers, the pages and the hosts that lie over them.
 * The order of nesting matters: the error boundary sits inside the query client's provider, so a
 * retry keeps the cache, and the toasts sit beside the update gate, so they do not depend on what
 * it lets through.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { Stack, usePathname } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import { StyleSheet, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { queryClient } from '@/core/cache/queryClient';
import { touches } from '@/core/device/touches';
import { MfaStepUpHost } from '@/features/account/second-factor/MfaStepUpHost';
import { SignInAgainHost } from '@/features/account/sign-in-again/SignInAgainHost';
import { AppUpdateGate } from '@/shell/updates/AppUpdateGate';
import { OverlayHost, ToastHost } from '@/ui';
import { colors } from '@/ui/tokens';
import { AppColorSync } from './AppColorSync';
import { AppErrorBoundary } from './AppErrorBoundary';
import { useStartUp } from './useStartUp';

const SCREENS = { headerShown: false, contentStyle: { backgroundColor: colors.bg } } as const;

/** Everything the app draws. The router puts the safe area around it. */
export function AppRoot() {
  const isReady = useStartUp();
  // Until then nothing below is mounted, so no page can ask for data before start-up has ended.
  if (!isReady) return <View style={styles.fill} />;
  return (
    <GestureHandlerRootView style={styles.fill} onStartShouldSetResponderCapture={noteTouch}>
      <QueryClientProvider client={queryClient}>
        <AppErrorBoundary>
          <StatusBar style="light" />
          <AppUpdateGate>
            <AppColorSync />
            <Pages />
            <SignInAgainHost />
            <MfaStepUpHost />
          </AppUpdateGate>
          <ToastHost />
        </AppErrorBoundary>
      </QueryClientProvider>
    </GestureHandlerRootView>
  );
}

/** Leaves the touch to whatever it is on. */
function noteTouch() {
  // Asked in the capture phase, before the views inside, so touches on buttons are noted too.
  // Answering true would take the touch away from them.
  touches.note();
  return false;
}

function Pages() {
  const page = usePathname();
  return (
    <OverlayHost page={page}>
      <Stack screenOptions={SCREENS} />
    </OverlayHost>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1, backgroundColor: colors.bg },
});
