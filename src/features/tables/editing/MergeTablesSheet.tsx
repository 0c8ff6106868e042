/*
 * Lets staff pick the table that the source table is joined to. A tap on a row runs mergeInto
 * under a one-at-a-time guard: it looks at the room again, asks for confirmation if mergeWarning
 * has something to say, and then sends the merge. A success leaves a toast, after which the owner
 * of the sheet is told of the merge and asked to close it, provided the sheet is still mounted.
 */
import { useQueryClient } from '@tanstack/react-query';
import { StyleSheet, View } from 'react-native';
import { addToast } from '@/core/notices/addToast';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { useZoneHere } from '@/domain/branches/branchZone';
import type { Reservation } from '@/domain/room/reservations/types';
import { lookAtRoom } from '@/domain/room/tables/lookAtRoom';
import { useMergeTables } from '@/domain/room/tables/tableEditing';
import type { DiningTable } from '@/domain/room/tables/types';
import { BottomSheet, SheetScroll, showDialog, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { MergeTargetRow } from './components/MergeTargetRow';
import { mergeWarning } from './mergeWarning';

type MergeTablesSheetProps = {
  source: DiningTable;
  /** Those of today and tonight. */
  reservationsFor: (table: DiningTable) => readonly Reservation[];
  targets: readonly DiningTable[];
  onClose: () => void;
  onMerged: () => void;
};

export function MergeTablesSheet({
  source,
  reservationsFor,
  targets,
  onClose,
  onMerged,
}: MergeTablesSheetProps) {
  const client = useQueryClient();
  const { mutateAsync: merge } = useMergeTables();
  const zone = useZoneHere();
  const { run, isRunning } = useOneAtATime();
  const isMounted = useIsMounted();

  async function mergeInto(target: DiningTable) {
    // The tables in the props may have changed while the sheet stood open, so the warning rests on
    // this look rather than on them.
    const { tableAt } = await lookAtRoom(client);
    // A table that the look doesn't find is judged as the props had it, so mergeWarning still gets
    // two.
    const asItIs = (table: DiningTable) => tableAt(table.id) ?? table;
    const warning = mergeWarning([asItIs(source), asItIs(target)], reservationsFor, zone);
    // No warning means no question; 'Volver' returns before anything is sent.
    if (warning && !(await showDialog({ ...warning, cancelLabel: 'Volver' }))) return;
    try {
      await merge({ id: source.id, intoTableId: target.id });
    } catch {
      // A failure shows as a notice of its own.
      return;
    }
    addToast({ title: 'Mesas unidas', color: 'success' });
    // The toast comes first and shows even if the sheet went away during the request, while the
    // callbacks are left out then.
    if (!isMounted()) return;
    onMerged();
    onClose();
  }

  return (
    <BottomSheet
      visible
      title={`Unir la mesa ${source.code}`}
      contentBehindHeader={false}
      onClose={onClose}
    >
      <View style={styles.body}>
        <Text variant="caption" tone="muted">
          Elegí la mesa principal. La cuenta vivirá en ella y ambas se liberan al cobrar. Se puede
          separar después.
        </Text>
        {targets.length > 0 ? (
          <SheetScroll style={styles.list}>
            {targets.map((target) => (
              <MergeTargetRow
                key={target.id}
                table={target}
                disabled={isRunning}
                onPress={() => void run(() => mergeInto(target))}
              />
            ))}
          </SheetScroll>
        ) : (
          <Text tone="faint">No hay mesas disponibles para unir.</Text>
        )}
      </View>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  body: { flexShrink: 1, gap: space.md, paddingHorizontal: space.lg, paddingBottom: space.xl },
  list: { flexShrink: 1, maxHeight: 360 },
});
