/*
 * Reads a reservation and puts its table into words for the detail page. The table is looked up in
 * the list of the room, and its size is judged together with the tables joined to it. A table that
 * is missing from a loaded list gets a text of its own, unlike a list that hasn't arrived.
 */
import { useReservation } from '@/domain/room/reservations/reservationQueries';
import { mainTableOf, secondariesOf, tableCapacity } from '@/domain/room/tables/joinedTables';
import { useTables } from '@/domain/room/tables/tableQueries';
import { isSwitchedOff } from '@/domain/room/tables/tableStatus';
import type { DiningTable } from '@/domain/room/tables/types';

export function useReservationDetail(id: string) {
  const query = useReservation(id);
  const tableId = query.data?.tableId;
  const { data: tables } = useTables(Boolean(tableId));
  const table = tables?.find(({ id: its }) => its === tableId);
  return {
    query,
    /** Null while it is not known. */
    tableText: tables ? textOf(table, tables, query.data?.partySize ?? 0) : null,
  };
}

const textOf = (
  table: DiningTable | undefined,
  tables: readonly DiningTable[],
  partySize: number,
) => (table ? describeTable(table, tables, partySize) : 'Ya no está en el salón');

/** Its code, its size, with those joined to it, where the party has outgrown it, and whether the room hides it. */
export function describeTable(
  table: DiningTable,
  tables: readonly DiningTable[],
  partySize: number,
) {
  // A joined table is measured through its main one: with two tables of 4, nine people at the
  // second read "2 · solo para 8".
  const mainId = mainTableOf(tables)(table.id);
  const main = tables.find(({ id }) => id === mainId) ?? table;
  const capacity = tableCapacity(main, secondariesOf(main, tables));
  // A capacity of 0 says nothing about the size, so it gives no warning.
  const isTooSmall = capacity > 0 && capacity < partySize;
  return [table.code, isTooSmall && `solo para ${capacity}`, isSwitchedOff(table) && 'inactiva']
    .filter(Boolean)
    .join(' · ');
}
