import { canMoveToTable } from '@/domain/room/tables/canMoveToTable';
import { ALL_ZONE, visibleTables } from '@/domain/room/tables/tableZones';
import type { DiningTable } from '@/domain/room/tables/types';

type Party = { partySize: number; tableId: string | null };

/** Where a party could sit now: first the tables that just hold it, then those that are too small. */
export function freeTables(
  tables: readonly DiningTable[],
  { partySize, tableId }: Party,
  branchId: string | null,
  busyTableIds: ReadonlySet<string>,
) {
  const waste = ({ seats }: DiningTable) =>
    seats >= partySize ? seats - partySize : 1000 + partySize - seats;
  return visibleTables(tables, ALL_ZONE)
    .filter((table) => canMoveToTable(table, tableId, branchId, busyTableIds))
    .sort((a, b) => waste(a) - waste(b));
}
