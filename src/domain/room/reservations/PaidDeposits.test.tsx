/*
 * Tries out what whoever charges guests reads about a deposit that was paid with a reservation,
 * from the demo's records up to the rendered text. Each test rewrites a seeded reservation so that
 * its party is at table T5 around now, brings the bill or the till into the state in question, and
 * renders the components with the shift's wrapper. The records have to be in place before the
 * render that should read them, and the shift is ended last.
 */
import '@/core/device/writeBehindStorage';
import { render, screen, waitFor } from '@testing-library/react-native';
import { bookCashMovement } from '#demo/flows/cashMovements';
import type { Till } from '#demo/records/sales';
import { BRANCHES } from '#demo/seed/businesses';
import { productId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import { reservationId } from '#demo/seed/reservations';
import { orderAt } from '#demo/seed/staff';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { fetchOrderById, modifyOrder } from '@/domain/orders/ordersApi';
import { openOrdersQuery } from '../tables/tableQueries';
import { PaidDeposits, PaidDepositsAtTable } from './PaidDeposits';

/**
 * The reservations, orders and bills below all meet at this table: it is what links a party to
 * whoever pays.
 */
const TABLE = tableId('T5');

// Goes through three states: an egress that can't be told apart in time, guests without an order,
// and an egress under their own name.
it('whoever charges guests reads what they have paid ahead, with or without an order of theirs', async () => {
  const shift = await startTestShift();
  const reservation = shift.demo.state.reservations.get(reservationId('Ricardo Bustos'));
  const now = shift.demo.clock.now();
  const createdAt = now.toISOString();
  // Changes the demo's record in place. Were the seeded reservation gone, the values would land in
  // a throwaway object, and the first text looked for would not appear.
  Object.assign(reservation ?? {}, {
    ...{
      customerName: 'Ricardo Soto',
      status: 'SEATED',
      tableId: TABLE,
      depositAmount: '30000.00',
      depositChargedAt: createdAt,
    },
    ...{ startAt: createdAt, endAt: new Date(now.getTime() + 60 * 60_000).toISOString() },
  });
  // Others of that evening share a name with them, and have paid as much.
  const namesake = reservationId('Macarena Ortiz');
  // Bears the name that the first egress below mentions, with the same amount, so neither the sum
  // nor "Ricardo" alone can settle whose deposit came off.
  Object.assign(shift.demo.state.reservations.get(namesake) ?? {}, {
    ...{ customerName: 'Ricardo Bustos', depositAmount: '30000.00', depositChargedAt: createdAt },
  });
  const till = shift.demo.state.tills.get(SAMPLE_TILL) as Till;
  const takeOff = (reason: string) =>
    bookCashMovement(shift.demo, till, { type: 'CASH_OUT', amount: '30000.00', reason });
  // Neither of these two may count for Ricardo Soto: one names the other party, and "Sotomayor"
  // merely begins like his surname.
  takeOff('Abono Ricardo Bustos');
  takeOff('Abono de los Sotomayor');
  const order = { tableId: TABLE, orderName: 'Ricardo Soto', createdAt };
  // Nobody tells in time whether it came off already.
  shift.demo.switches.add({ path: 'pos-sessions/transfer-targets', lose: 'silence' });
  // While the tills are being read the deposit stays hidden, so this text appears only because the
  // wait is given up as vain.
  render(<PaidDeposits orders={[order]} />, { wrapper: shift.wrapper });
  await screen.findByText('Abono pagado $30.000');
  screen.unmount();
  render(<PaidDeposits orders={[order]} />, { wrapper: shift.wrapper });
  await screen.findByText('Abono pagado $30.000');
  // The order bears the name of the reservation, so the text states whose deposit it is. The
  // egress is still left to people, as none was found for this party.
  expect(
    screen.getByText(
      /^Es de la reserva de Ricardo Soto.*Si todavía no se descontó.*anotá el egreso/,
    ),
  ).toBeTruthy();
  // Without an order there is no name to compare, so the same deposit is put as a question.
  render(<PaidDepositsAtTable tableId={TABLE} />, { wrapper: shift.wrapper });
  await screen.findByText(/^Abono pagado \$30\.000\. ¿Son los de la reserva de Ricardo Soto/);
  screen.unmount();
  // A read still under way could be shared with the next render, and would not have the egress
  // that is booked below.
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));

  // A colleague has taken it off another bill of theirs.
  takeOff('abono soto');
  // Both at once: the egress "abono soto" matches by surname, whatever its case. With the named
  // order it is reported as taken off; at the table alone the deposit disappears, since those may
  // be the next guests.
  render(
    <>
      <PaidDepositsAtTable tableId={TABLE} />
      <PaidDeposits orders={[order]} />
    </>,
    { wrapper: shift.wrapper },
  );
  await screen.findByText(/^Es de la reserva de Ricardo Soto.* Ya se descontó/);
  expect(screen.queryByText(/¿Son los de/)).toBeNull();
  await shift.end();
});

// The deposit is 10000 and a dish costs 8900. Two dishes make 17800, less 10000 leaves 7800; one
// dish makes 8900, so no more than 8900 comes off and 0 is left.
it.each([
  ['in full', 2, [7800, 10_000]],
  ['as far as they have ordered for it', 1, [0, 8900]],
])(
  'whoever charges guests takes no deposit off that the service has taken off %s',
  async (_how, quantity, amounts) => {
    const shift = await startTestShift();
    const { settings, state, clock } = shift.demo;
    settings.takesDepositsOff = true;
    const id = reservationId('Ricardo Bustos');
    const reservation = state.reservations.get(id);
    const now = clock.now();
    const paid = { depositAmount: '10000.00', depositChargedAt: clock.iso(), status: 'CONFIRMED' };
    const endAt = new Date(now.getTime() + 60 * 60_000).toISOString();
    Object.assign(reservation ?? {}, { ...paid, tableId: TABLE, startAt: clock.iso(), endAt });
    // Checking in goes through the API instead of setting the status, because the order looked up
    // next has to come from the service with the deposit tied to it.
    await apiClient.post(`reservations/${id}/check-in`, { json: {} });
    const order = [...state.orders.values()].find(({ tableId }) => tableId === TABLE);
    const dish = { productId: productId('Cazuela de vacuno'), quantity, unitPrice: '8900' };
    const { total, discountTotal } = await modifyOrder(order?.id ?? '', { addItems: [dish] });
    expect([Number(total), Number(discountTotal)]).toEqual(amounts);
    // Read again after the dish was added, so that the component gets the order with its discount.
    render(<PaidDeposits orders={[await fetchOrderById(order?.id ?? '')]} />, {
      wrapper: shift.wrapper,
    });
    const advice =
      /La cuenta ya tiene esa suma pagada o descontada: si es el abono, no lo descuentes/;
    // Holds for the second case too, where the discount of 8900 falls short of the deposit of
    // 10000.
    expect(await screen.findByText(advice)).toBeVisible();
    expect(screen.queryByText(/Si todavía no se descontó/)).toBeNull();
    await shift.end();
  },
);

// Both cases have something paid or discounted that may or may not be the deposit of 10000: a
// share of 15000, or a dessert given away. The advice must then ask people to check, and still say
// how to take it off.
it.each([
  ['a guest who pays a share first', '15000.00', false],
  ['a dessert on the house', '0.00', true],
])('%s hides from nobody how a deposit comes off', async (_what, amountPaid, isTreated) => {
  const shift = await startTestShift();
  const { state, clock } = shift.demo;
  const now = clock.now();
  Object.assign(state.reservations.get(reservationId('Ricardo Bustos')) ?? {}, {
    ...{ status: 'SEATED', tableId: TABLE, startAt: clock.iso() },
    ...{ depositAmount: '10000.00', depositChargedAt: clock.iso() },
    endAt: new Date(now.getTime() + 60 * 60_000).toISOString(),
  });
  // A discount of 100 percent on another order of the same table, while the bill that is rendered
  // shows nothing paid.
  if (isTreated) {
    const dessert = orderAt(shift.demo, 'T5', [['Leche asada', 1]]);
    const treat = { type: 'DISCOUNT', mode: 'PERCENT', value: 100, reason: 'Invitación' };
    await apiClient.post(`pos-orders/${dessert.id}/adjustments`, { json: treat });
  }
  // Puts the open orders of the branch in the cache before the render, the treated dessert among
  // them.
  await queryClient.fetchQuery(openOrdersQuery(BRANCHES.center));
  const guests = { tableId: TABLE, orderName: null, createdAt: clock.iso() };
  const bill = { ...guests, total: '60000.00', amountPaid };
  render(<PaidDeposits orders={[bill]} />, { wrapper: shift.wrapper });
  const advice =
    /Fijate si ya está en lo pagado o descontado\. Si todavía no se descontó, cobrá esa parte/;
  // The wording for "it may be": the hint to check comes first, and the way to take it off follows
  // it.
  expect(await screen.findByText(advice)).toBeVisible();
  await shift.end();
});
