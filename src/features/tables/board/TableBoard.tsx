/*
 * Draws the given tables as shapes that wrap into rows inside a vertical scroller. It holds no
 * state: counts and hints are asked for table by table at each render, and a press goes back
 * through `onSelect`.
 */
import { ScrollView, StyleSheet } from 'react-native';
import type { DiningTable } from '@/domain/room/tables/types';
import { scrollsDown } from '@/ui/screen/scrollsDown';
import { TableShape } from '../drawing/TableShape';

type TableBoardProps = {
  tables: readonly DiningTable[];
  openCount: (table: DiningTable) => number;
  reservationHint: (table: DiningTable) => string | undefined;
  /**
   * Handed unchanged to each memoised shape, so a new function here draws them all again.
   */
  onSelect: (table: DiningTable) => void;
  /** What floats over the last row. */
  bottomSpace: number;
};

export const TableBoard = ({
  tables,
  openCount,
  reservationHint,
  onSelect,
  bottomSpace,
}: TableBoardProps) => (
  <ScrollView
    keyboardShouldPersistTaps="handled"
    showsVerticalScrollIndicator={false}
    style={scrollsDown({ paddingBottom: bottomSpace })}
    contentContainerStyle={[styles.board, { paddingBottom: bottomSpace }]}
  >
    {tables.map((table) => (
      <TableShape
        key={table.id}
        table={table}
        openCount={openCount(table)}
        reservationHint={reservationHint(table)}
        onSelect={onSelect}
      />
    ))}
  </ScrollView>
);

/**
 * Three shapes at their least width of 104 and two gaps of 8 need 328.
 */
const styles = StyleSheet.create({
  board: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
