import type { DiningTable } from '@/domain/room/tables/types';

type Seats = Pick<DiningTable, 'seats'>;

/** How many people fit at a table with those joined to it. 0: nobody has said so. */
export function tableCapacity(table: Seats, secondaries: readonly Seats[] = []): number {
  const own = seatsOf(table);
  return own && secondaries.reduce((sum, secondary) => sum + seatsOf(secondary), own);
}

const seatsOf = ({ seats }: Seats) => Math.max(0, seats ?? 0);
