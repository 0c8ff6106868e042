/*
 * Lays the app rail and, beside it, the sections of the current app into a panel that fills its
 * parent. Whether the drawer is open is kept in the shell store: the panel is dormant while it is
 * closed, and the column's onClose writes false there.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { NavApp } from '@/core/navigation/navigationData';
import { modality } from '@/platform/modality';
import { NavigationColumn } from '../navigation-column/NavigationColumn';
import { AppRail } from '../rail/AppRail';
import { useShellStore } from '../shellStore';

type PhoneShellProps = {
  apps: readonly NavApp[];
  /**
   * Without it the rail marks no app as active and the navigation column is left out.
   */
  effectiveApp?: NavApp;
  onOpenProfile: () => void;
};

/** The navigation of a phone. It lies behind the content, which is drawn aside to uncover it. */
export function PhoneShell({ apps, effectiveApp, onOpenProfile }: PhoneShellProps) {
  const insets = useSafeAreaInsets();
  const isDrawerOpen = useShellStore((state) => state.isDrawerOpen);
  const setDrawerOpen = useShellStore((state) => state.setDrawerOpen);
  // The panel fills its parent from edge to edge, so the insets are added here to keep its content
  // off the system bars.
  return (
    <View
      style={[styles.panel, { paddingTop: insets.top + 6, paddingBottom: insets.bottom + 8 }]}
      {...modality.dormant(!isDrawerOpen)}
    >
      <View style={styles.rail}>
        <AppRail apps={apps} activeAppId={effectiveApp?.id} />
      </View>
      {effectiveApp ? (
        <NavigationColumn
          app={effectiveApp}
          onOpenProfile={onOpenProfile}
          onClose={() => setDrawerOpen(false)}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: {
    position: 'absolute',
    inset: 0,
    flexDirection: 'row',
    gap: 6,
    paddingHorizontal: 4,
  },
  rail: { width: 64 },
});
