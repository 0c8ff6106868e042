import { useOpenOrdersByTable, useTables } from './tableQueries';
import { withAccounts } from './withGuests';

/** The tables for people who choose one by who sits there. */
export function useRoomTables() {
  const tablesQ = useTables();
  const accounts = useOpenOrdersByTable();
  const tables = tablesQ.data && withAccounts(tablesQ.data, accounts.byTable);
  return { tables, tablesQ, accounts };
}
