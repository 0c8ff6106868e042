/*
 * Runs the hook in a test shift whose reservations are replaced by seven of its own, and reads
 * from the hints of five tables which party each one names. Times are minutes from the demo's
 * clock, and the open orders come from a function in the test.
 */
import '@/core/device/writeBehindStorage';
import { renderHook, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { tableId } from '#demo/seed/floor';
import { reservationId } from '#demo/seed/reservations';
import { startTestShift } from '#tests/startTestShift';
import type { TableOrder } from '@/domain/room/reservations/seatedParty';
import { useTables } from '@/domain/room/tables/tableQueries';
import { useTodaysReservations } from './useTodaysReservations';

const MINUTE_MS = 60_000;

it('a table names the party that sits there, however late it is, and otherwise the next one', async () => {
  const { demo, wrapper, end } = await startTestShift();
  const { reservations } = demo.state;
  const now = demo.clock.now().getTime();
  const at = (minutes: number) => new Date(now + minutes * MINUTE_MS).toISOString();
  // The template for the fields that `book` doesn't set, so it has to be read before the clear.
  const sample = found(reservations.get(reservationId('Ricardo Bustos')), 'the party');
  reservations.clear();
  const book = (customerName: string, code: string, start: number, status = 'CONFIRMED') =>
    reservations.set(customerName, {
      ...{ ...sample, id: customerName, customerName, tableId: tableId(code) },
      ...{ startAt: at(start), endAt: at(start + 120), status: status as typeof sample.status },
    });
  // Each lasts 120 minutes: Ana's began 125 minutes ago and ended 5 minutes ago, yet her open
  // order keeps her at the table, ahead of Beto.
  book('Ana', '2', -125, 'SEATED');
  book('Beto', '2', -5);
  book('Carla', '3', -30, 'SEATED');
  book('Diego', '3', 60);
  book('Elena', '5', -30, 'SEATED');
  book('María', '2', -300, 'SEATED');
  book('Pablo', '6', 30);

  // Carla's party has moved to another table, and Elena's has left. Another María was there for lunch.
  const orderNames: Record<string, string | null> = {
    ...{ 2: 'Ana · Cumpleaños', 3: null, 4: 'Carla', 6: 'María' },
  };
  // Opened 20 minutes ago. María's reservation ended 180 minutes ago, before that, so the order in
  // her name at table 6 doesn't bring her back, and Pablo is named.
  const ordersForTable = ({ id, code }: { id: string; code: string }): TableOrder[] =>
    code in orderNames
      ? [{ tableId: id, orderName: orderNames[code] ?? null, createdAt: at(-20) }]
      : [];
  const { result } = renderHook(
    () => {
      const { data: tables = [] } = useTables();
      return { tables, ...useTodaysReservations(tables, ordersForTable) };
    },
    { wrapper },
  );
  // The reservations and the tables load apart from each other, and a hint needs both.
  await waitFor(() => expect(result.current.knowsReservations).toBe(true));
  await waitFor(() => expect(result.current.tables.length).toBeGreaterThan(0));
  const guests = ['2', '3', '4', '5', '6'].map((code) => {
    const table = found(
      result.current.tables.find((one) => one.code === code),
      'the table',
    );
    // A hint is the time and the name with ' · ' between them, so the second piece is the name.
    return result.current.reservationHint(table)?.split(' · ')[1];
  });
  expect(guests).toEqual(['Ana', 'Diego', 'Carla', undefined, 'Pablo']);
  await end();
});
