/*
 * Draws the strip with the home button on top, a scrolling column of app tiles, and a button for
 * the full list at the bottom. The store's focused app, or else the caller's active one, decides
 * which tile is marked and kept in sight. A press on a tile goes to one shared handler, which
 * writes to the store, and the strip draws itself anew from there.
 */
import { LinearGradient } from 'expo-linear-gradient';
import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import { useEffect, useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { NavApp } from '@/core/navigation/navigationData';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { Pressable } from '@/ui/motion/Pressable';
import { colors } from '@/ui/tokens';
import { shellStore, useShellStore } from '../shellStore';
import { useAppDots } from '../signals/signalDots';
import { useActiveInSight } from '../useActiveInSight';
import { AppRailItem } from './AppRailItem';
import { RailHome } from './RailHome';

type AppRailProps = { apps: readonly NavApp[]; activeAppId?: string };

/** The user's apps as a strip of tiles. A tile shows its app's panel, and hides it when it is there. */
export function AppRail({ apps, activeAppId }: AppRailProps) {
  const focusedAppId = useShellStore((state) => state.focusedAppId);
  const toggleRailExpanded = useShellStore((state) => state.toggleRailExpanded);
  // The focused app wins over the active one: with 'kds' focused and 'pos' active, the tile of
  // 'kds' is marked. Once the focus is null again, the mark goes back to 'pos'.
  const shownAppId = focusedAppId ?? activeAppId;
  const selectApp = useSelectApp(shownAppId);
  // Only the presence of an app's id as a key counts for the tile, whatever value is stored under
  // it.
  const dots = useAppDots();
  const { content, active, list } = useActiveInSight(shownAppId);
  return (
    <LinearGradient
      role="navigation"
      aria-label="Aplicaciones"
      colors={[colors.navCard, colors.navRail]}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 1 }}
      style={styles.rail}
    >
      <RailHome />
      <View style={styles.divider} />
      <ScrollView
        {...list}
        showsVerticalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={styles.list}
      >
        <View ref={content} style={styles.tiles}>
          {apps.map((app) => (
            <AppRailItem
              key={app.id}
              ref={app.id === shownAppId ? active : undefined}
              app={app}
              isActive={app.id === shownAppId}
              expanded={false}
              onSelect={selectApp}
              dot={app.id in dots}
            />
          ))}
        </View>
      </ScrollView>
      <Pressable
        role="button"
        aria-label="Ver todas las aplicaciones"
        onPress={toggleRailExpanded}
        style={({ pressed }) => [styles.allApps, pressed && styles.pressed]}
      >
        <LayoutGrid size={20} color={colors.textMuted} />
      </Pressable>
    </LinearGradient>
  );
}

/** It stays the same function, so that a change of screen does not redraw every tile. */
function useSelectApp(shownAppId: string | undefined) {
  const { hasColumns } = useBreakpoint();
  // With columns the sidebar's flag tells whether the panel is there, without them the drawer's.
  // The two have opposite senses, hence the negation.
  const isPanelShown = useShellStore(({ isSidebarCollapsed, isDrawerOpen }) =>
    hasColumns ? !isSidebarCollapsed : isDrawerOpen,
  );
  // Both parts go into one text, so a change of the app and a change of the panel's state each
  // count as a change.
  const hasJustChanged = useChangedJustNow(`${shownAppId} ${isPanelShown}`);
  const shown = { shownAppId, hasColumns, isPanelShown, hasJustChanged };
  // The ref is filled after each drawing, so a tap is judged by what the user last saw drawn, not
  // by what the store has taken in since.
  const latest = useRef(shown);
  useEffect(() => {
    latest.current = shown;
  });
  return (app: NavApp) => {
    const shell = shellStore.getState();
    const before = latest.current;
    // The second of two quick taps takes nothing back.
    if (app.id === before.shownAppId && before.hasJustChanged) return;
    // With 'pos' shown and its panel open, a tap on 'kds' comes in here and the panel stays open
    // for 'kds'; a later tap on 'kds' goes to the branches below and hides it. Both flags are set
    // on opening, so the panel is there in either layout, while hiding touches only the flag of
    // the current one.
    if (app.id !== before.shownAppId || !before.isPanelShown) {
      shell.setFocusedApp(app.id);
      shell.setDrawerOpen(true);
      shell.setSidebarCollapsed(false);
    } else if (before.hasColumns) shell.setSidebarCollapsed(true);
    else shell.setDrawerOpen(false);
  };
}

const styles = StyleSheet.create({
  rail: {
    flex: 1,
    alignItems: 'center',
    borderRadius: 28,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.navHighlight,
    overflow: 'hidden',
  },
  divider: { width: 28, height: 1, backgroundColor: colors.navHighlight },
  list: { flex: 1, alignSelf: 'stretch' },
  tiles: { alignItems: 'center', gap: 10, paddingVertical: 12 },
  allApps: {
    width: 48,
    height: 48,
    marginVertical: 6,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { opacity: 0.6 },
});
