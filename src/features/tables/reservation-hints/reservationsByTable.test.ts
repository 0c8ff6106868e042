/*
 * Checks, with one evening's reservations given out of order, which of them still count at 20:00,
 * how they are grouped by table and sorted, and which party comes next.
 */
import type { Reservation } from '@/domain/room/reservations/types';
import { nextReservation, reservationsByTable } from './reservationsByTable';

const at = (time: string) => `2026-05-09T${time}:00.000Z`;

const reservation = (
  customerName: string,
  [start, end]: [string, string],
  more: Partial<Reservation> = {},
) =>
  ({
    customerName,
    startAt: at(start),
    endAt: at(end),
    status: 'CONFIRMED',
    tableId: 'T1',
    ...more,
  }) as Reservation;

it('keeps the reservations that still count, the next one first', () => {
  const evening = [
    reservation('Paula', ['22:00', '23:30']),
    reservation('Diego', ['20:00', '21:30'], { status: 'SEATED' }),
    reservation('Rosa', ['18:30', '20:00']),
    reservation('Elena', ['19:00', '21:00'], { status: 'NO_SHOW' }),
    reservation('Iván', ['19:00', '21:00'], { status: 'CANCELLED' }),
    reservation('Marta', ['19:00', '21:00'], { tableId: null }),
    reservation('Hugo', ['21:00', '22:00'], { tableId: 'B1', endAt: '' }),
  ];
  // Rosa's ends exactly at 20:00 and is left out, because an end equal to now is already past.
  // Elena and Iván drop out by their status, and Marta because she has no table.
  const byTable = reservationsByTable(evening, Date.parse(at('20:00')));
  const names = [...byTable].map(([id, list]) => [id, list.map((one) => one.customerName)]);
  expect(names).toEqual([
    ['T1', ['Diego', 'Paula']],
    ['B1', ['Hugo']],
  ]);
  // Diego comes first in the list but is already seated, so the next one is Paula.
  expect(nextReservation(byTable.get('T1'))?.customerName).toBe('Paula');
  expect(nextReservation(byTable.get('5'))).toBeUndefined();
});
