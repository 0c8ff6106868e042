/*
 * Picks the sheet that stands above the table's: joining tables, booking or the QR code. Closing
 * any of them calls `onBack` alone, which leaves the table's sheet open. Joining and booking also
 * have an end of their own, `finish`, which closes both.
 */
import { useCan } from '@/core/permissions/grants';
import { tableCapacity } from '@/domain/room/tables/joinedTables';
import { ReservationFormSheet } from '@/features/reservations/ReservationFormSheet';
import { MergeTablesSheet } from '../editing/MergeTablesSheet';
import { TableQrSheet } from '../editing/TableQrSheet';
import type { TableActionSheetProps } from './TableActionSheetProps';
import type { UpperSheet } from './useTableActionSpecs';

type UpperTableSheetProps = TableActionSheetProps & { upper: UpperSheet; onBack: () => void };

/** What opens above the table's sheet. Done, it closes both. */
export function UpperTableSheet({
  upper,
  table,
  secondaries,
  reservationsFor,
  mergeTargets,
  onBack,
  onClose,
  onChanged,
}: UpperTableSheetProps) {
  // Also outside the editing of the room: whoever may do it is told nothing else to press.
  const mayMakeCode = useCan('BRANCH_SETTINGS_EDIT');
  // `onBack` removes the upper sheet, `onChanged` reports the change and `onClose` closes the
  // table's sheet. Without the last, people would return to the table they have just finished
  // with.
  function finish() {
    onBack();
    onChanged();
    onClose();
  }
  switch (upper) {
    case 'merge':
      return (
        <MergeTablesSheet
          source={table}
          reservationsFor={reservationsFor}
          targets={mergeTargets}
          onClose={onBack}
          onMerged={finish}
        />
      );
    // The largest party takes the joined tables into account, though the booking is made for this
    // table's id.
    case 'reserve':
      return (
        <ReservationFormSheet
          defaultTableId={table.id}
          defaultTableLabel={table.code}
          maxPartySize={tableCapacity(table, secondaries)}
          onClose={onBack}
          onSuccess={finish}
        />
      );
    case 'qr':
      return <TableQrSheet table={table} canManage={mayMakeCode} onClose={onBack} />;
  }
}
