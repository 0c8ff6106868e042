import '@/core/device/writeBehindStorage';
import { render, screen } from '@testing-library/react-native';
import { tableId } from '#demo/seed/floor';
import { reservationId } from '#demo/seed/reservations';
import { startTestShift } from '#tests/startTestShift';
import { PaidDeposits, PaidDepositsAtTable } from './PaidDeposits';

const TABLE = tableId('T5');

it('whoever charges guests reads what they have paid ahead, with or without an order of theirs', async () => {
  const shift = await startTestShift();
  const reservation = shift.demo.state.reservations.get(reservationId('Ricardo Bustos'));
  const now = shift.demo.clock.now();
  const createdAt = now.toISOString();
  Object.assign(reservation ?? {}, {
    ...{ status: 'SEATED', tableId: TABLE, depositAmount: '30000.00', depositChargedAt: createdAt },
    ...{ startAt: createdAt, endAt: new Date(now.getTime() + 60 * 60_000).toISOString() },
  });
  const order = { tableId: TABLE, orderName: 'Ricardo Bustos', createdAt };
  render(<PaidDeposits orders={[order]} />, { wrapper: shift.wrapper });
  await screen.findByText('Abono pagado $30.000');
  expect(
    screen.getByText(
      /^Es de la reserva de Ricardo Bustos.*Si todavía no se descontó.*anotá el egreso/,
    ),
  ).toBeTruthy();
  render(<PaidDepositsAtTable tableId={TABLE} />, { wrapper: shift.wrapper });
  await screen.findByText(/^Abono pagado \$30\.000\. ¿Son los de la reserva de Ricardo Bustos/);
  await shift.end();
});
