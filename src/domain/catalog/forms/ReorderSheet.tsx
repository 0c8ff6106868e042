/*
 * Shows a list with arrows on each row and saves the order they make. The order lives here as ids,
 * while the rows themselves are looked up in the current items on every render. A tap goes through
 * useRowMoves, which answers the whole new order, and its ids replace the old ones. Nothing
 * reaches the caller until the save button is pressed.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { BottomSheet, Button, FailureNote, SheetScroll, Text, tabularNums } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { space } from '@/ui/tokens';
import { orderChanged } from './listOrder';
import { MoveButtons } from './MoveButtons';
import { useRowMoves } from './useRowMoves';

type ReorderSheetProps<Row> = {
  title: string;
  /** Where this order shows. */
  hint: string;
  items: readonly Row[];
  labelOf: (row: Row) => string;
  /**
   * Gets all the rows in their new order, not just the moved ones. It must reject on failure for
   * the sheet to stay open.
   */
  onSave: (rows: Row[]) => Promise<unknown>;
  onClose: () => void;
};

/** Puts a short list into another order. Mount it for as long as it is open. */
export function ReorderSheet<Row extends { id: string }>({
  title,
  hint,
  items,
  labelOf,
  onSave,
  onClose,
}: ReorderSheetProps<Row>) {
  // Read from the items once, at mounting. Later items change what the rows contain, not the order
  // made here, and one that has vanished is left out of the rows.
  const [ids, setIds] = useState<readonly string[]>(() => items.map(({ id }) => id));
  const { isLow } = useBreakpoint();
  // Gets onClose because a successful save closes the sheet; after a failure it stays open and
  // shows the note.
  const { failure, send, isRunning } = useSheetWrites(onClose);
  // As the list has them by now: a failed attempt may have moved some already.
  const rows = ids.flatMap((id) => items.find((item) => item.id === id) ?? []);
  const move = useRowMoves(rows);

  function save() {
    // The rows are the very objects found in items, so comparing them by identity works even after
    // the list was read again. With nothing moved, the sheet closes without a write.
    if (!orderChanged(items, rows)) return onClose();
    void send(() => onSave(rows), {
      doneText: 'Orden guardado',
      failedText: 'No se pudo guardar el orden',
    });
  }

  return (
    <BottomSheet visible title={title} contentBehindHeader={false} onClose={onClose}>
      <View style={styles.body}>
        <Text variant="caption" tone="muted">
          {hint}
        </Text>
        <SheetScroll style={styles.list}>
          {rows.map((row, position) => (
            <ReorderRow
              key={row.id}
              label={labelOf(row)}
              position={position}
              isLast={position === rows.length - 1}
              onMove={(delta) => setIds(move(position, delta).map(({ id }) => id))}
            />
          ))}
        </SheetScroll>
        <FailureNote failure={failure} />
        <View style={isLow && styles.sideBySide}>
          <Button
            title="Guardar orden"
            loading={isRunning}
            style={isLow && styles.wide}
            onPress={save}
          />
          <Button title="Cancelar" variant="ghost" fullWidth={!isLow} onPress={onClose} />
        </View>
      </View>
    </BottomSheet>
  );
}

type ReorderRowProps = {
  label: string;
  /**
   * Counts from 0; the row shows it from 1.
   */
  position: number;
  isLast: boolean;
  onMove: (delta: 1 | -1) => void;
};

const ReorderRow = ({ label, position, isLast, onMove }: ReorderRowProps) => (
  <View style={styles.row}>
    <Text variant="caption" tone="faint" style={[styles.position, tabularNums]}>
      {position + 1}
    </Text>
    <Text style={styles.label}>{label}</Text>
    <MoveButtons label={label} isFirst={position === 0} isLast={isLast} onMove={onMove} />
  </View>
);

const styles = StyleSheet.create({
  body: { flexShrink: 1, gap: space.md, paddingHorizontal: space.lg, paddingBottom: space.xl },
  list: { flexShrink: 1, maxHeight: 380 },
  sideBySide: { flexDirection: 'row-reverse', gap: space.md },
  wide: { flex: 1 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 52,
    // Between long names on several lines.
    paddingVertical: space.xs,
  },
  position: { minWidth: 24 },
  label: { flex: 1 },
});
