/*
 * Lays out the app rail and, beside it, the column with the screens of one app. Closing the column
 * sets isSidebarCollapsed in the shell store, which removes the column but leaves the rail. Both
 * are returned in a fragment, so the parent has to place them in a row.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { NavApp } from '@/core/navigation/navigationData';
import { NavigationColumn } from '../navigation-column/NavigationColumn';
import { AppRail } from '../rail/AppRail';
import { useShellStore } from '../shellStore';

type TabletShellProps = {
  apps: readonly NavApp[];
  /**
   * Without it the rail marks no app and the column is left out, collapsed or not.
   */
  effectiveApp?: NavApp;
  onOpenProfile: () => void;
};

/** The navigation of a tablet, to the left of the content: the apps, and the screens of one of them. */
export function TabletShell({ apps, effectiveApp, onOpenProfile }: TabletShellProps) {
  const insets = useSafeAreaInsets();
  const isCollapsed = useShellStore((state) => state.isSidebarCollapsed);
  const setCollapsed = useShellStore((state) => state.setSidebarCollapsed);
  const clearance = { paddingTop: insets.top + 6, paddingBottom: insets.bottom + 8 };
  return (
    <>
      <View style={[styles.rail, clearance]}>
        <AppRail apps={apps} activeAppId={effectiveApp?.id} />
      </View>
      {effectiveApp && !isCollapsed ? (
        <View style={[styles.column, clearance]}>
          <NavigationColumn
            app={effectiveApp}
            onOpenProfile={onOpenProfile}
            onClose={() => setCollapsed(true)}
          />
        </View>
      ) : null}
    </>
  );
}

/**
 * With its margins the rail takes 78, and the column adds 304 while it shows.
 */
const styles = StyleSheet.create({
  rail: { width: 72, marginLeft: 6 },
  column: { width: 288, marginHorizontal: 8 },
});
