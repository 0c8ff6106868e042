import { put, type Table } from '../../state';

/** What `add` puts into the table comes before what is there: lists go from the oldest to the newest. */
export function addBefore<T extends { id: string }>(table: Table<T>, add: () => void): void {
  const recent = [...table.values()];
  table.clear();
  add();
  for (const row of recent) put(table, row);
}
