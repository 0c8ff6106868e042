import { LOCALE } from '@/core/config/constants';
import { formatTime } from '@/core/dates/dates';
import { useZoneHere } from '@/domain/branches/branchZone';
import { useMinute } from '@/domain/live/clock/useMinute';
import { useOrders } from '@/domain/orders/orderQueries';
import { mainTableOf } from '../tables/joinedTables';
import { useOpenOrdersByTable, useTables } from '../tables/tableQueries';
import {
  isNamedAfter,
  isOfVisit,
  ordersInNameOf,
  seatedParty,
  type TableOrder,
} from './seatedParty';
import type { Reservation } from './types';
import { useReservationsAroundNow } from './useReservationsAroundNow';

export type SeatedParty = NonNullable<ReturnType<typeof seatedParty>> & { order: TableOrder };

/** The parties that may sit at the tables of these orders, each once, of those that a caller has something to say of. */
export function useSeatedParties(
  orders: readonly TableOrder[],
  isOfInterest: (party: Reservation) => boolean,
) {
  // Who sat down before midnight is still there afterwards.
  const reservations = useReservationsAroundNow(useMinute()) ?? [];
  const { data: tables } = useTables();
  const tableOf = mainTableOf(tables);
  // As far as they were read before: whoever charges waits for nothing more.
  const { byTableList } = useOpenOrdersByTable({ enabled: false });
  const found = orders.flatMap((order): SeatedParty[] => {
    const openAtTable = order.tableId ? byTableList.get(tableOf(order.tableId)) : undefined;
    const seated = seatedParty(order, reservations, tableOf, openAtTable);
    return seated && isOfInterest(seated.party) ? [{ ...seated, order }] : [];
  });
  const certainFirst = found.sort((a, b) => Number(b.isCertain) - Number(a.isCertain));
  // Guests may have several orders, of which one bears their name.
  const idOf = ({ party }: SeatedParty) => party.id;
  const ids = certainFirst.map(idOf);
  const parties = certainFirst.filter((one, index) => ids.indexOf(idOf(one)) === index);
  return { parties, reservations, tableOf };
}

/** Whether the guests of an order are the party that was found for it, as far as its other orders tell. */
export function useWhoSits(
  { party, isCertain, order }: SeatedParty,
  tableOf: (tableId: string) => string,
) {
  const zone = useZoneHere();
  const wasCheckedIn = party.status === 'SEATED';
  const { data, isLoading } = useOrders(ordersInNameOf(party), {
    enabled: wasCheckedIn && !isCertain,
  });
  const isTheirs = isOfVisit(order, party, data?.items ?? [], tableOf);
  const isKnown = isCertain || (isTheirs && !isNamedAfter(party.customerName, order.orderName));
  const reservation = `la reserva de ${party.customerName}, ${formatTime(party.startAt, LOCALE, zone)}`;
  return {
    isLoading,
    isKnown,
    /** Their table has its next guests. */
    areOthers: !isCertain && isTheirs === false,
    whose: isKnown ? `Es de ${reservation}.` : `¿Son los de ${reservation}?`,
  };
}
