/*
 * Turns the description of a sheet into the sheet itself, or into nothing. The page owns the
 * description; a sheet leads to the next by replacing it, so one sheet at most is drawn here. The
 * account and action sheets carry the id of a table and get its record and orders from the room at
 * each render.
 */
import type { Dispatch, SetStateAction } from 'react';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import type { DiningTable } from '@/domain/room/tables/types';
import { ActiveCallsSheet } from '@/features/waiter-calls/ActiveCallsSheet';
import { useNavigateToSection } from '@/shell/section-navigation/useNavigateToSection';
import { TableOrderSheet } from './account/TableOrderSheet';
import { DeletedTablesSheet } from './editing/DeletedTablesSheet';
import { TableFormSheet } from './editing/TableFormSheet';
import { TableActionSheet } from './table-sheet/TableActionSheet';
import type { TablesPageState } from './useTablesPageState';

/**
 * The form takes a whole record, as it was when the form was asked for, or none for a new table.
 * The sheets that follow the live state take an id instead.
 */
export type TablesSheet =
  | { kind: 'actions' | 'orders'; tableId: string }
  | { kind: 'form'; table?: DiningTable }
  | { kind: 'deleted' | 'calls' };

type TablesSheetsProps = {
  room: TablesPageState;
  sheet: TablesSheet | null;
  isEditing: boolean;
  onChange: Dispatch<SetStateAction<TablesSheet | null>>;
};

export function TablesSheets({ room, sheet, isEditing, onChange }: TablesSheetsProps) {
  const branchId = useCurrentBranchId();
  const navigateToSection = useNavigateToSection();
  // One that has opened the next sheet may close only afterwards.
  const close = () => onChange((current) => (current === sheet ? null : current));
  const readTablesAgain = () => void room.tablesQ.refetch();

  if (!sheet) return null;
  // Deals with the kinds that need no lookup. What passes it has a tableId, which the lines after
  // it rely on.
  switch (sheet.kind) {
    case 'form':
      return <TableFormSheet key={sheet.table?.id} table={sheet.table} onClose={close} />;
    case 'deleted':
      return <DeletedTablesSheet onClose={close} />;
    case 'calls':
      return branchId ? <ActiveCallsSheet locationId={branchId} onClose={close} /> : null;
  }

  // Read anew each time: a colleague changes it, or deletes it.
  const table = room.tableById(sheet.tableId);
  // Comes before the check for a missing table: an account sheet stays up when its table is gone,
  // with an undefined table and empty lists, and can end in its own way.
  if (sheet.kind === 'orders') {
    return (
      <TableOrderSheet
        key={sheet.tableId}
        table={table}
        joined={table ? room.secondariesOf(table) : []}
        openOrders={table ? room.ordersForTable(table) : []}
        onClose={close}
        onChanged={readTablesAgain}
        onGoToTerminal={() => {
          // The sheet is taken away first, and the section changes a frame later, so that both do
          // not happen in one go.
          onChange(null);
          requestAnimationFrame(() => navigateToSection('/pos'));
        }}
      />
    );
  }
  // The action sheet has nothing to act on without a record, so it disappears along with a deleted
  // table.
  if (!table) return null;
  return (
    <TableActionSheet
      key={table.id}
      table={table}
      accounts={room.accounts}
      openCount={room.openCount(table)}
      openOrders={room.ordersForTable(table)}
      canManage={isEditing}
      canSetStatus={!isEditing && room.canSetStatus}
      reservations={room.reservationsFor(table)}
      knowsReservations={room.knowsReservations}
      reservationsFor={room.reservationsFor}
      mergeTargets={room.mergeTargets(table)}
      secondaries={room.secondariesOf(table)}
      onClose={close}
      onEdit={() => onChange({ kind: 'form', table })}
      onViewAccount={() => onChange({ kind: 'orders', tableId: table.id })}
      onChanged={readTablesAgain}
    />
  );
}
