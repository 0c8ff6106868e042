/*
 * Changes tables and a reservation that are already in the state, so the floor and the
 * reservations have to be seeded first.
 */
import { found } from '../engine/refusal';
import type { Service } from '../engine/service';
import type { DiningTable } from '../records/sales';
import { tableId } from './floor';
import { reservationId } from './reservations';

const HALF_HOUR_MS = 30 * 60_000;
const STAY_MS = 90 * 60_000;

/** Two tables pushed together, one kept for guests who come in half an hour, one still dirty. */
export function fillTheRoom({ state, clock }: Service): void {
  const table = (code: string): DiningTable => found(state.tables.get(tableId(code)), 'la mesa');
  // The link goes one way: T3 points at T2, and T2 itself is left as it is.
  table('T3').mergedIntoTableId = tableId('T2');
  table('6').status = 'RESERVED';
  table('B3').status = 'CLEANING';

  const reservation = found(
    state.reservations.get(reservationId('Familia Quilodrán')),
    'la reserva',
  );
  // Counted from the service's clock: at 19:00 the reservation runs from 19:30 to 21:00.
  const start = clock.now().getTime() + HALF_HOUR_MS;
  Object.assign(reservation, {
    tableId: tableId('6'),
    startAt: new Date(start).toISOString(),
    endAt: new Date(start + STAY_MS).toISOString(),
  });
}
