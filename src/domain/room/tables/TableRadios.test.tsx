/*
 * Puts a reservation that is under way on T5 and expects that table's radio to name its hour.
 */
import '@/core/device/writeBehindStorage';
import { render, screen } from '@testing-library/react-native';
import { tableId } from '#demo/seed/floor';
import { reservationId } from '#demo/seed/reservations';
import { startTestShift } from '#tests/startTestShift';
import { TableRadios } from './TableRadios';
import { useTables } from './tableQueries';

function Tables() {
  const { data = [] } = useTables();
  return <TableRadios label="Mesas" tables={data} selectedId={null} onChoose={() => undefined} />;
}

it('guests without a reservation are offered a table with the hour at which others come for it', async () => {
  const shift = await startTestShift();
  const reservation = shift.demo.state.reservations.get(reservationId('Ricardo Bustos'));
  const now = shift.demo.clock.now();
  const endAt = new Date(now.getTime() + 60_000);
  // Changes the seeded reservation in place, and before the render, so that the first read of the
  // room already finds it at T5.
  Object.assign(reservation ?? {}, {
    tableId: tableId('T5'),
    startAt: now.toISOString(),
    endAt: endAt.toISOString(),
  });
  render(<Tables />, { wrapper: shift.wrapper });
  // The list is empty until the tables have loaded, so the radio has to be waited for.
  await screen.findByRole('radio', { name: /^Mesa T5, .*, Reserva \d/ });
  await shift.end();
});
