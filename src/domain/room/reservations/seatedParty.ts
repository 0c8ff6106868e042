import { isClosed } from '@/domain/orders/orderActions';
import { CALLED_OFF } from '@/domain/orders/orderStatus';
import type { PosOrder } from '@/domain/orders/types';
import { esReservaViva } from './reservationDays';
import type { Reservation } from './types';

const HOUR_MS = 60 * 60_000;
const EARLIEST_MS = 6 * HOUR_MS;

export type TableOrder = Pick<PosOrder, 'orderName' | 'tableId' | 'createdAt'>;

/** What the service takes for an order's name. */
const LONGEST_NAME = 60;
const SEPARATOR = ' · ';

/** Whether an order is named after somebody, perhaps beside the name that a waiter has given it. */
export const isNamedAfter = (customerName: string, orderName: string | null) =>
  orderName === customerName || orderName?.startsWith(customerName + SEPARATOR) === true;

export function nameAfter(customerName: string, orderName: string | null) {
  const both = [customerName, orderName].filter(Boolean).join(SEPARATOR);
  return both.length > LONGEST_NAME ? customerName : both;
}

/** The table at which the guests of another one count: that of joined ones. */
type TableOf = (tableId: string) => string;

const isAt = ({ tableId }: Reservation, order: TableOrder, tableOf: TableOf) =>
  Boolean(tableId && order.tableId && tableOf(tableId) === tableOf(order.tableId));

/** The party that was checked in and whose name an order bears: of several, the latest one at its own table. */
export function partyNamedBy(
  order: TableOrder,
  reservations: readonly Reservation[],
  tableOf: TableOf,
): Reservation | undefined {
  const named = reservations
    .filter(
      ({ status, customerName }) =>
        status === 'SEATED' && isNamedAfter(customerName, order.orderName),
    )
    .sort((a, b) => Date.parse(a.startAt) - Date.parse(b.startAt));
  return named.findLast((one) => isAt(one, order, tableOf)) ?? named.at(-1);
}

/**
 * Whose reservation the guests of an order came with, as far as it can be told: the service may name the
 * order after them, also where they have moved to another table. What they order by the table's code is theirs
 * as well, while the next party is on its way. Otherwise it is the party whose time at the table is nearest, also
 * one that sat down without a check-in.
 */
export function seatedParty(
  order: TableOrder,
  reservations: readonly Reservation[],
  tableOf: TableOf,
  openAtTable: readonly TableOrder[] = [],
) {
  const isHere = (one: Reservation) => isAt(one, order, tableOf);
  const named = partyNamedBy(order, reservations, tableOf);
  if (named && isHere(named)) return { party: named, isCertain: true };

  const since = Date.parse(order.createdAt);
  const host = openAtTable
    .filter(({ createdAt }) => Date.parse(createdAt) <= since)
    .map((one) => partyNamedBy(one, reservations, tableOf))
    .find((one) => one && Date.parse(one.endAt) > since);
  const untilStart = ({ startAt }: Reservation) => Date.parse(startAt) - since;
  const [nearest] = reservations
    .filter((one) => isHere(one) && esReservaViva(one.status) && Date.parse(one.endAt) > since)
    .filter((one) => one.status === 'SEATED' || untilStart(one) <= HOUR_MS)
    .sort((a, b) => Math.abs(untilStart(a)) - Math.abs(untilStart(b)));
  const party = named ?? host ?? nearest;
  return party && { party, isCertain: false };
}

/** Guests may come early. */
export const mayBeHereFrom = ({ startAt }: Pick<Reservation, 'startAt'>) =>
  Date.parse(startAt) - EARLIEST_MS;

/** Where to find the orders that bear the name of a party. */
export const ordersInNameOf = (party: Reservation) => ({
  search: party.customerName,
  dateFrom: new Date(mayBeHereFrom(party)).toISOString(),
  limit: 20,
});

/**
 * Guests are still there: whoever closes a till has to cancel the orders of those who have only just sat down. Once they
 * have paid for dishes of another order, their empty one is completed instead.
 */
const isCalledOff = ({ status }: PosOrder) => CALLED_OFF.includes(status);

/**
 * Whether an order belongs to the visit of a party that was checked in: it bears their name, or was begun while one that
 * does was open at the same table. Undefined where no order of theirs is known by it.
 */
export function isOfVisit(
  { orderName, tableId, createdAt }: TableOrder,
  { customerName }: Reservation,
  orders: readonly PosOrder[],
  tableOf: TableOf,
): boolean | undefined {
  const own = orders.filter(
    (one) => one.tableId && isNamedAfter(customerName, one.orderName) && !isCalledOff(one),
  );
  if (own.length === 0 || isNamedAfter(customerName, orderName)) return own.length > 0 || undefined;
  return own.some(
    (one) =>
      tableOf(one.tableId ?? '') === tableOf(tableId ?? '') &&
      one.createdAt <= createdAt &&
      (!isClosed(one.status) || one.updatedAt > createdAt),
  );
}
