import type { OnlineOrder } from '@/domain/orders/online/types';
import { mainTableOf } from './joinedTables';
import type { DiningTable } from './types';

/** Adds what guests ordered by the codes of their tables to those at which they sit. */
export function withOrdersToAccept(
  tables: readonly DiningTable[],
  waiting: readonly OnlineOrder[],
): DiningTable[] {
  const tableOf = mainTableOf(tables);
  const idOf = new Map(tables.map(({ id, code }) => [code, tableOf(id)]));
  return tables.map((table) => {
    const toAccept = waiting.filter(
      ({ channel, tableCode }) => channel === 'QR' && tableCode && idOf.get(tableCode) === table.id,
    );
    return toAccept.length > 0 ? { ...table, toAccept } : table;
  });
}
