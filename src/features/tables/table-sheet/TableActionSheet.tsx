/*
 * Builds the bottom sheet of one table. `useTableActions` says which action is the main one and
 * how the others are grouped, and `useTableActionSpecs` gives each its text, icon and handler; the
 * main one becomes the button of the footer and the others the rows of the body. The specs also
 * receive `setUpper`, by which an action can open a second sheet above this one. For a table
 * joined to another, a notice replaces the body and there is no footer.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { ActionGroups, Button, PosBottomSheet, SheetFooter } from '@/ui';
import { useAppControlColors } from '@/ui/appColor';
import { space } from '@/ui/tokens';
import { ManagedVisitCard } from '../visit/ManagedVisitCard';
import { TableReservations } from '../visit/TableReservations';
import { MergedTableNotice } from './MergedTableNotice';
import type { TableActionSheetProps } from './TableActionSheetProps';
import { TableStatusPicker } from './TableStatusPicker';
import { TableSummary } from './TableSummary';
import { UpperTableSheet } from './UpperTableSheet';
import { type UpperSheet, useTableActionSpecs } from './useTableActionSpecs';
import { useTableActions } from './useTableActions';

/** One table, and all that can be done with it. */
export function TableActionSheet(sheet: TableActionSheetProps) {
  const { table, secondaries, reservations, onClose, onChanged } = sheet;
  // One value for whatever is open above, so two such sheets can't be open at once; null is none.
  const [upper, setUpper] = useState<UpperSheet | null>(null);
  const { primary, groups } = useTableActions(sheet);
  const specs = useTableActionSpecs(sheet, setUpper);
  const { label, icon: Glyph, onPress } = specs[primary];
  const { onPrimary } = useAppControlColors();
  const isMerged = Boolean(table.mergedIntoTableId);
  // The main action can change while the sheet is open, as when a first order arrives and
  // 'terminal' gives way to 'account'.
  const hasNewMeaning = useChangedJustNow(primary);
  // A visit card takes the id of a single table, so each joined table gets a card of its own, with
  // its code.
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
              // Guests who have an account would get a second one.
              loading={sheet.accounts === 'coming'}
              onPress={() => {
                // A press just after the change was probably meant for the earlier action. It is
                // dropped, not put off, so people have to press again.
                if (!hasNewMeaning) onPress();
              }}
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
              secondaries={secondaries}
              hasReservation={reservations.length > 0}
              onChanged={onChanged}
            />
          ) : null}
          <ActionGroups groups={groups} specs={specs} />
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
