import { useOpenOrdersByTable, useTables } from './tableQueries';
import { takenStatus } from './withGuests';

/**
 * The tables for people who choose one by who sits there: those with an open order are taken also while their
 * status doesn't say so.
 */
export function useRoomTables() {
  const tablesQ = useTables();
  const accounts = useOpenOrdersByTable();
  const tables = tablesQ.data?.map((table) =>
    accounts.byTable.has(table.id) ? { ...table, status: takenStatus(table) } : table,
  );
  return { tables, tablesQ, accounts };
}
