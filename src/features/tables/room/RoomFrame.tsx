/*
 * Lays out the room's page: a header, an area for the controls that can scroll, and the tables,
 * which get the rest of the space. `isBeside` turns the two areas from a column into a row, and a
 * low screen changes the top padding and the least height of the tables.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { COMPACT_HEADER_HEIGHT } from '@/shell/header/SubAppHeader';
import { DOCK_CLEARANCE, Screen } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { space } from '@/ui/tokens';

type RoomFrameProps = {
  header: ReactNode;
  /** Notices and filters. */
  controls: ReactNode;
  /** Whether the controls stand beside the tables instead of above them. */
  isBeside: boolean;
  children: ReactNode;
};

export function RoomFrame({ header, controls, isBeside, children }: RoomFrameProps) {
  const { isLow } = useBreakpoint();
  const { top, bottom } = useSafeAreaInsets();
  return (
    <Screen
      scroll={false}
      header={header}
      contentStyle={[
        isBeside ? styles.beside : styles.above,
        isLow && { paddingTop: top + COMPACT_HEADER_HEIGHT },
      ]}
    >
      <ScrollView
        style={isBeside ? styles.column : styles.top}
        contentContainerStyle={[
          styles.controls,
          isBeside && { paddingBottom: bottom + DOCK_CLEARANCE },
        ]}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
      >
        {controls}
      </ScrollView>
      {/* The controls scroll when they would leave the tables less. */}
      <View style={[styles.tables, !isBeside && { minHeight: isLow ? 170 : 300 }]}>{children}</View>
    </Screen>
  );
}

/**
 * A ScrollView grows by default, so `flexGrow: 0` keeps the controls from taking space that
 * belongs to the tables. Above them, the controls may also shrink: in a height of 500 where the
 * tables keep 300, they get at most 200 less the gap and scroll the rest.
 */
const styles = StyleSheet.create({
  above: { gap: space.md },
  beside: { flexDirection: 'row', gap: space.md },
  top: { flexGrow: 0, flexShrink: 1 },
  column: { flexGrow: 0, width: 196 },
  controls: { gap: space.md },
  tables: { flex: 1 },
});
