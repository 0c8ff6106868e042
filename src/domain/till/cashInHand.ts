import type { QueryClient } from '@tanstack/react-query';
import type { PosSession } from '@/domain/open-till/types';
import { type CashTrip, doorCashQuery } from './doorCash';
import { sessionsQuery } from './tillQueries';

/** Besides those that are open. Whoever has not settled for longer has to look for the tills themselves. */
const TILLS_READ = 6;

type Courier = {
  courierId: string;
  /** All that the courier has, in pesos. */
  cash: number;
  branchId: string | null | undefined;
  /** Leaves out the tills that had closed by then. */
  since?: string;
};

/** The trips that a courier has the cash of. An account always closes whole, so those are the latest ones. */
export function latestTrips(trips: readonly CashTrip[], cash: number): CashTrip[] {
  let rest = cash;
  return [...trips]
    .sort((one, other) => other.assignedAt.localeCompare(one.assignedAt))
    .flatMap((trip) => {
      const kept = Math.min(rest, trip.cash);
      rest -= kept;
      return kept > 0 ? { ...trip, cash: kept } : [];
    });
}

/** To which tills the cash in a courier's hands belongs. Several may be at work at once. */
export async function tillsOfCash(
  client: QueryClient,
  { courierId, cash, branchId, since = '' }: Courier,
) {
  const latest = await client.fetchQuery({ ...sessionsQuery(branchId), staleTime: 0 });
  const openTills = latest.filter(({ closedAt }) => !closedAt);
  const tills = latest
    .filter((till) => endOf(till) > since)
    .sort((one, other) => endOf(other).localeCompare(endOf(one)))
    .slice(0, openTills.length + TILLS_READ);
  let trips: CashTrip[] = [];
  for (const till of tills) {
    const isFound = sumOf(trips) >= cash && trips.every((trip) => trip.assignedAt > endOf(till));
    if (isFound) break;
    const ofTill = await client.fetchQuery(doorCashQuery(till));
    const others = ofTill.filter(
      (trip) =>
        trip.courierId === courierId && !trips.some(({ orderId }) => orderId === trip.orderId),
    );
    trips = latestTrips([...trips, ...others], cash);
  }
  return tills.flatMap((till) => {
    const ofTill = sumOf(trips.filter(({ tillId }) => tillId === till.id));
    return ofTill > 0 ? { till, cash: ofTill } : [];
  });
}

/** Those that are open come after all others. */
const endOf = ({ closedAt }: PosSession) => closedAt ?? '9999';

export const sumOf = (trips: readonly CashTrip[]) => trips.reduce((sum, { cash }) => sum + cash, 0);
