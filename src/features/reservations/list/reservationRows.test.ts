/*
 * Checks the headings and the number of rows across a change of month.
 */
import type { Reservation } from '@/domain/room/reservations/types';
import { reservationRows } from './reservationRows';

// Three days with two reservations each make 3 × (1 + 2) = 9 rows.
test('every day begins with its name, also at the end of a month', () => {
  const items = [{ id: 'a' }, { id: 'b' }] as Reservation[];
  const days = ['2026-04-30', '2026-05-01', '2026-05-02'].map((date) => ({ date, items }));
  const rows = reservationRows(days, '2026-04-30');
  const headings = rows.flatMap((row) => (row.reservation ? [] : [row.heading]));
  expect(headings).toEqual(['Hoy', 'Mañana', expect.stringMatching(/^sáb.*2.*may/)]);
  expect(rows).toHaveLength(9);
});
