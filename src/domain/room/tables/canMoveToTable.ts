import type { DiningTable } from './types';

type Id = string | null | undefined;

/** `busyTableIds`: the tables that have an open order, which their status may not show yet. */
export const canMoveToTable = (
  table: DiningTable,
  currentTableId: Id,
  branchId: Id,
  busyTableIds: ReadonlySet<string>,
) =>
  Boolean(branchId) &&
  table.locationId === branchId &&
  table.id !== currentTableId &&
  table.isActive &&
  !table.mergedIntoTableId &&
  table.status === 'AVAILABLE' &&
  !table.managedVisit &&
  !table.hasUnsentOrder &&
  !table.toAccept &&
  !busyTableIds.has(table.id);
