import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { tableAccessibilityLabel } from '@/domain/room/tables/tableStatus';
import type { DiningTable } from '@/domain/room/tables/types';
import { PressableScale } from '@/ui';
import { TableVisual, type TableVisualProps } from './TableVisual';

type TableShapeProps = TableVisualProps & { onSelect: (table: DiningTable) => void };

/** A drawn table to press. Keep `onSelect` stable: a full room is drawn again with every order. */
export const TableShape = memo(function TableShape({ onSelect, ...visual }: TableShapeProps) {
  const { table, reservationHint } = visual;
  const spoken = tableAccessibilityLabel(table);
  return (
    <PressableScale
      role="button"
      aria-label={reservationHint ? `${spoken}, reservada ${reservationHint}` : spoken}
      onPress={() => onSelect(table)}
      style={styles.shape}
    >
      <TableVisual {...visual} />
    </PressableScale>
  );
});

const styles = StyleSheet.create({
  // Three beside one another on a phone, more on a tablet.
  shape: {
    width: '31%',
    minWidth: 104,
    maxWidth: 160,
    alignItems: 'center',
    paddingVertical: 8,
    borderRadius: 14,
  },
});
