import type { PosOrder } from '@/domain/orders/types';
import type { Reservation } from './types';

type TableOrder = Pick<PosOrder, 'orderName' | 'tableId' | 'createdAt'>;

/**
 * Whose reservation the guests of an order came with, as far as it can be told: the service may name the
 * order after them, also where they have moved to another table. Otherwise it is the last party that was
 * seated at the table, unless its time was over before the order began.
 */
export function seatedParty(
  { orderName, tableId, createdAt }: TableOrder,
  reservations: readonly Reservation[],
  /** Answers the table at which the guests of a joined one count. */
  tableOf: (tableId: string) => string,
) {
  const seated = reservations
    .filter(({ status }) => status === 'SEATED')
    .sort((a, b) => Date.parse(a.startAt) - Date.parse(b.startAt));
  const isHere = (one: Reservation) =>
    Boolean(one.tableId && tableId && tableOf(one.tableId) === tableOf(tableId));
  const named = seated.filter(({ customerName }) => customerName === orderName);
  const own = named.findLast(isHere);
  if (own) return { party: own, isCertain: true };
  const party =
    named.at(-1) ??
    seated.findLast((one) => isHere(one) && Date.parse(one.endAt) > Date.parse(createdAt));
  return party && { party, isCertain: false };
}
