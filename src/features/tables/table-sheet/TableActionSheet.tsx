import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { PosOrder } from '@/domain/orders/types';
import type { Reservation } from '@/domain/room/reservations/types';
import type { DiningTable } from '@/domain/room/tables/types';
import { Button, PosBottomSheet, SheetFooter } from '@/ui';
import { useAppControlColors } from '@/ui/appColor';
import { space } from '@/ui/tokens';
import { ManagedVisitCard } from '../visit/ManagedVisitCard';
import { TableReservations } from '../visit/TableReservations';
import { MergedTableNotice } from './MergedTableNotice';
import { TableActionGroups } from './TableActionGroups';
import { TableStatusPicker } from './TableStatusPicker';
import { TableSummary } from './TableSummary';
import { UpperTableSheet } from './UpperTableSheet';
import { type UpperSheet, useTableActionSpecs } from './useTableActionSpecs';
import { useTableActions } from './useTableActions';

export type TableActionSheetProps = {
  table: DiningTable;
  openCount: number;
  /** The oldest first. */
  openOrders: readonly PosOrder[];
  /** The room is being arranged. */
  canManage: boolean;
  canSetStatus: boolean;
  /** Today's, the earliest first. */
  reservations: readonly Reservation[];
  /** Those that this table may be joined to. */
  mergeTargets: readonly DiningTable[];
  /** Those joined to this table. */
  secondaries: readonly DiningTable[];
  onClose: () => void;
  onEdit: () => void;
  onViewAccount: () => void;
  onChanged: () => void;
};

/** One table, and all that can be done with it. */
export function TableActionSheet(sheet: TableActionSheetProps) {
  const { table, secondaries, reservations, onClose, onChanged } = sheet;
  const [upper, setUpper] = useState<UpperSheet | null>(null);
  const { primary, groups } = useTableActions(sheet);
  const specs = useTableActionSpecs(sheet, setUpper);
  const { label, icon: Glyph, onPress } = specs[primary];
  const { onPrimary } = useAppControlColors();
  const isMerged = Boolean(table.mergedIntoTableId);
  return (
    <PosBottomSheet
      visible
      title={`Mesa ${table.code}`}
      onClose={onClose}
      footer={
        isMerged ? null : (
          <SheetFooter>
            <Button
              title={label}
              leading={<Glyph size={20} color={onPrimary} />}
              onPress={onPress}
            />
          </SheetFooter>
        )
      }
      sheets={upper && <UpperTableSheet {...sheet} upper={upper} onBack={() => setUpper(null)} />}
    >
      {isMerged ? (
        <MergedTableNotice {...sheet} />
      ) : (
        <View style={styles.body}>
          <TableSummary {...sheet} />
          {sheet.canSetStatus ? (
            <TableStatusPicker
              table={table}
              hasReservation={reservations.length > 0}
              onChanged={onChanged}
            />
          ) : null}
          <TableActionGroups groups={groups} specs={specs} />
          <TableReservations reservations={reservations} onClose={onClose} />
          <ManagedVisitCard tableId={table.id} />
          {secondaries.map(({ id, code }) => (
            <ManagedVisitCard key={id} tableId={id} joinedCode={code} />
          ))}
        </View>
      )}
    </PosBottomSheet>
  );
}

const styles = StyleSheet.create({ body: { gap: space.lg, paddingBottom: space.lg } });
