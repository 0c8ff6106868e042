/*
 * Decides which navigation stands around the open screen and keeps the shell's background hooks
 * running. The layout hook supplies the apps, the active app and the breakpoint, from which one
 * frame value is derived. That value picks the phone or tablet navigation, switches the back
 * handling and is handed to the content layer. The profile menu and the apps overlay are mounted
 * in every frame.
 */
import { type PropsWithChildren, useDeferredValue } from 'react';
import { StyleSheet, View } from 'react-native';
import { usePrinterAutoConnect } from '@/printing/paired-printers/usePrinterAutoConnect';
import type { Breakpoint } from '@/ui/layout/useBreakpoint';
import { colors } from '@/ui/tokens';
import { ExpandedAppsOverlay } from './apps-overlay/ExpandedAppsOverlay';
import { ContentLayer, type Frame } from './ContentLayer';
import { useImmersive } from './immersiveMode';
import { useTrackLastApp } from './lastApp';
import { PhoneShell } from './phone/PhoneShell';
import { useSystemBack } from './phone/useSystemBack';
import { ProfileMenuSheet } from './profile/ProfileMenuSheet';
import { useProfileMenu } from './profile/useProfileMenu';
import { useSignalDotsSync } from './signals/signalDots';
import { TabletShell } from './tablet/TabletShell';
import { useShellLayout } from './useShellLayout';

/** The frame around every signed-in screen. */
export function AppShell({ children }: PropsWithChildren) {
  const { apps, activeApp, effectiveApp, breakpoint } = useShellLayout();
  const isImmersive = useImmersive((state) => state.enabled);
  const profileMenu = useProfileMenu();
  useTrackLastApp();
  useSignalDotsSync();
  usePrinterAutoConnect();
  // Without an active app, or in immersive mode, there is no navigation at all. Otherwise the
  // breakpoint decides.
  const frame = activeApp && !isImmersive ? frameOf(breakpoint) : 'bare';
  // A hook can't be skipped, so the frame goes in as a flag.
  useSystemBack(frame === 'phone');
  // The new screen is drawn first, and the navigation beside it follows.
  const shownApp = useDeferredValue(effectiveApp) ?? effectiveApp;
  const navigation = { apps, effectiveApp: shownApp, onOpenProfile: profileMenu.open };
  // A shell that isn't shown leaves null in its place. ContentLayer so remains the same child when
  // the frame changes, and its screens keep their state.
  return (
    <View style={styles.root}>
      {frame === 'phone' ? <PhoneShell {...navigation} /> : null}
      {frame === 'tablet' ? <TabletShell {...navigation} /> : null}
      <ContentLayer frame={frame}>{children}</ContentLayer>
      <ProfileMenuSheet open={profileMenu.isOpen} onClose={profileMenu.close} />
      <ExpandedAppsOverlay apps={apps} />
    </View>
  );
}

const frameOf = ({ hasColumns }: Breakpoint): Frame => (hasColumns ? 'tablet' : 'phone');

const styles = StyleSheet.create({
  root: { flex: 1, flexDirection: 'row', overflow: 'hidden', backgroundColor: colors.navRail },
});
