import { mainTableOf } from './joinedTables';
import { useOpenOrdersByTable, useTables } from './tableQueries';
import { isSwitchedOff } from './tableStatus';
import type { DiningTable } from './types';
import { withAccounts } from './withGuests';

/** The tables for people who choose one by who sits there. What they have chosen stays, to be taken back. */
export function useRoomTables(chosenId: string | null = null) {
  const tablesQ = useTables();
  const accounts = useOpenOrdersByTable();
  const allTables = tablesQ.data && withAccounts(tablesQ.data, accounts.byTable);
  return { tables: allTables && inService(allTables, chosenId), allTables, tablesQ, accounts };
}

/** Without those that are switched off, unless somebody sits there. Joined tables are in service together. */
function inService(tables: readonly DiningTable[], chosenId: string | null) {
  const tableOf = mainTableOf(tables);
  const isUsed = (table: DiningTable) => !isSwitchedOff(table) || table.id === chosenId;
  const used = new Set(tables.filter(isUsed).map(({ id }) => tableOf(id)));
  return tables.filter(({ id }) => used.has(tableOf(id)));
}
