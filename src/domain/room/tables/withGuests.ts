import type { OnlineOrder } from '@/domain/orders/online/types';
import { secondariesOf } from './joinedTables';
import type { DiningTable, TableStatus } from './types';

type Guests = {
  /** Where this device has saved an order that the server doesn't know yet. */
  unsentTableIds: ReadonlySet<string | null | undefined>;
  /** Web orders that nobody has accepted yet. */
  waiting: readonly OnlineOrder[];
};

/**
 * The tables as people find them. The server's own status follows only the orders that it has accepted, and of
 * joined tables only the one that an order names, while their guests share one account: the main one has what
 * holds any of them.
 */
export function withGuests(
  tables: readonly DiningTable[],
  { unsentTableIds, waiting }: Guests,
): DiningTable[] {
  const seated = tables.map((table) => {
    const toAccept = waiting.filter(
      ({ channel, tableCode }) => channel === 'QR' && tableCode === table.code,
    );
    const hasUnsentOrder = unsentTableIds.has(table.id);
    const isTaken = hasUnsentOrder || toAccept.length > 0 || Boolean(table.managedVisit);
    return {
      ...table,
      ...(isTaken && { status: takenStatus(table) }),
      ...(hasUnsentOrder && { hasUnsentOrder }),
      ...(toAccept.length > 0 && { toAccept }),
    };
  });
  return seated.map((table) => asOne(table, secondariesOf(table, seated)));
}

/**
 * Those with an open order are taken also while their status doesn't say so. All others stay the same records,
 * which screens needn't draw anew.
 */
export const withAccounts = (
  tables: readonly DiningTable[],
  accounts: ReadonlyMap<string, unknown>,
): DiningTable[] =>
  tables.map((table) => {
    const status = accounts.has(table.id) ? takenStatus(table) : table.status;
    return status === table.status ? table : { ...table, status };
  });

/** Who cleans a table has seen its guests leave: their account may be open for longer. */
const takenStatus = ({ status }: Pick<DiningTable, 'status'>): TableStatus =>
  status === 'CLEANING' ? 'CLEANING' : 'OCCUPIED';

/** What one of several joined tables is counts for all of them. */
const STRONGEST_FIRST: readonly TableStatus[] = ['OCCUPIED', 'RESERVED', 'CLEANING'];

function asOne(table: DiningTable, joined: readonly DiningTable[]): DiningTable {
  if (joined.length === 0) return table;
  const all = [table, ...joined];
  const toAccept = all.flatMap((one) => one.toAccept ?? []);
  return {
    ...table,
    status:
      STRONGEST_FIRST.find((status) => all.some((one) => one.status === status)) ?? 'AVAILABLE',
    managedVisit: all.find(({ managedVisit }) => managedVisit)?.managedVisit,
    hasUnsentOrder: all.some((one) => one.hasUnsentOrder) || undefined,
    toAccept: toAccept.length > 0 ? toAccept : undefined,
  };
}
