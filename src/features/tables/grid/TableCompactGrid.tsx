/*
 * Lays out the tables as a scrolling grid of compact tiles under a short legend. The list works
 * out its columns from the width, and each cell looks up the count and the reservation of its
 * table for the tile. While the accounts aren't known, the count is passed as null and not looked
 * up.
 */
import { StyleSheet, View } from 'react-native';
import type { DiningTable } from '@/domain/room/tables/types';
import { Text } from '@/ui';
import { VirtualList } from '@/ui/list/VirtualList';
import { space } from '@/ui/tokens';
import { CompactTable } from './CompactTable';

type TableCompactGridProps = {
  tables: readonly DiningTable[];
  openCount: (table: DiningTable) => number;
  knowsAccounts: boolean;
  reservationHint: (table: DiningTable) => string | undefined;
  /** Keep it stable: a full room is drawn again with every order. */
  onSelect: (table: DiningTable) => void;
  /** What floats over the last row. */
  bottomSpace: number;
};

const GAP = 8;
/**
 * A width of 360 gives 360 / 84 = 4.28, so four columns; below 84 there is still one.
 */
const MIN_TILE = 76;

/** As many tiles as fit beside one another; each brings half of the gap at its sides. */
const compactColumns = (width: number) => Math.max(1, Math.floor(width / (MIN_TILE + GAP)));

export function TableCompactGrid({
  tables,
  openCount,
  knowsAccounts,
  reservationHint,
  onSelect,
  bottomSpace,
}: TableCompactGridProps) {
  return (
    <View style={styles.grid}>
      <VirtualList
        data={tables}
        keyExtractor={({ id }) => id}
        columns={compactColumns}
        maintainVisibleContentPosition={{ disabled: true }}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={{ paddingBottom: bottomSpace }}
        ListHeaderComponent={
          <Text variant="caption" tone="faint" style={styles.legend}>
            M = mesa · El contador indica pedidos abiertos
          </Text>
        }
        renderItem={({ item }) => (
          <View style={styles.cell}>
            <CompactTable
              table={item}
              openCount={knowsAccounts ? openCount(item) : null}
              reservationHint={reservationHint(item)}
              onSelect={onSelect}
            />
          </View>
        )}
      />
    </View>
  );
}

/**
 * The grid reaches half a gap past its parent on both sides. That cancels the outer margins of the
 * cells, so the first and last tiles line up with the edges.
 */
const styles = StyleSheet.create({
  grid: { flex: 1, marginHorizontal: -GAP / 2 },
  legend: { marginHorizontal: GAP / 2, marginBottom: space.md },
  cell: { flexGrow: 1, marginHorizontal: GAP / 2, marginBottom: space.md },
});
