/*
 * Lays out the apps as a wrapping grid of tiles that scrolls. The grid's width is computed from
 * the window, and wrapping then yields the intended number of columns. A tap hands the app's
 * landing route to the caller, which does the navigating.
 */
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import type { NavApp } from '@/core/navigation/navigationData';
import { mobileLandingForApp } from '@/core/navigation/phoneRoutes';
import { Text } from '@/ui';
import { PressableScale } from '@/ui/motion/PressableScale';
import { font, space } from '@/ui/tokens';
import { NAV_ICONS } from '../navIcons';

/**
 * The tile's style and the column count both use this width and the gap below, so rows wrap where
 * the count expects it.
 */
const TILE_WIDTH = 104;
const GAP = 8;
const MAX_COLUMNS = 6;

type AppsGridProps = { apps: readonly NavApp[]; onVisit: (route: string | null) => void };

export function AppsGrid({ apps, onVisit }: AppsGridProps) {
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      showsVerticalScrollIndicator={false}
      contentContainerStyle={[styles.grid, { width: useGridWidth() }]}
    >
      {apps.map((app) => (
        <AppTile key={app.id} app={app} onVisit={onVisit} />
      ))}
    </ScrollView>
  );
}

/** As wide as its columns, so that a last row that isn't full stays in line with the others. */
function useGridWidth() {
  const room = useWindowDimensions().width - 2 * space.lg;
  // A row of n tiles has n - 1 gaps, so one gap is added to the room before dividing. With a room
  // of 360, 368 / 112 gives 3 columns and a width of 3 * 112 - 8 = 328. With 900 the division
  // gives 8, which is capped at 6: 664.
  const columns = Math.min(MAX_COLUMNS, Math.floor((room + GAP) / (TILE_WIDTH + GAP)));
  return columns * (TILE_WIDTH + GAP) - GAP;
}

function AppTile({ app, onVisit }: { app: NavApp; onVisit: AppsGridProps['onVisit'] }) {
  const Icon = NAV_ICONS[app.icon];
  // An app without a landing stays in the grid, but dimmed and disabled, so a tap on it doesn't
  // reach onVisit.
  const landing = mobileLandingForApp(app);
  return (
    <PressableScale
      role="button"
      aria-label={app.label}
      disabled={!landing}
      onPress={() => onVisit(landing)}
      style={[styles.tile, !landing && styles.disabled]}
    >
      <View style={[styles.icon, { backgroundColor: app.color }]}>
        <Icon size={22} color="#FFFFFF" />
      </View>
      <Text variant="caption" numberOfLines={1} style={styles.label}>
        {app.label}
      </Text>
    </PressableScale>
  );
}

const styles = StyleSheet.create({
  grid: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignSelf: 'center',
    gap: GAP,
    paddingVertical: space.xl,
  },
  tile: { width: TILE_WIDTH, alignItems: 'center', gap: space.sm, paddingVertical: space.md },
  disabled: { opacity: 0.4 },
  icon: { width: 56, height: 56, alignItems: 'center', justifyContent: 'center', borderRadius: 18 },
  label: { textAlign: 'center', fontWeight: font.weight.medium },
});
