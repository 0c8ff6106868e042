import { useReservation } from '@/domain/room/reservations/reservationQueries';
import { secondariesOf, tableCapacity } from '@/domain/room/tables/joinedTables';
import { useTables } from '@/domain/room/tables/tableQueries';
import type { DiningTable } from '@/domain/room/tables/types';

export function useReservationDetail(id: string) {
  const query = useReservation(id);
  const tableId = query.data?.tableId;
  const { data: tables } = useTables(Boolean(tableId));
  const table = tables?.find(({ id: its }) => its === tableId);
  return {
    query,
    /** Null while it is not known. */
    tableText: table && tables ? describeTable(table, tables, query.data?.partySize ?? 0) : null,
  };
}

/** Its code, and its size where the party has outgrown it. */
function describeTable(table: DiningTable, tables: readonly DiningTable[], partySize: number) {
  const capacity = tableCapacity(table, secondariesOf(table, tables));
  const isTooSmall = capacity > 0 && capacity < partySize;
  return isTooSmall ? `${table.code} · solo para ${capacity}` : table.code;
}
