/*
 * Tests over HTTP how cash is credited to tills and how the reports show who took an order and who
 * charged it. One demo server serves the whole file; the later tests reset it, and orders are
 * placed straight into its state while payments, refunds and closings go through the API. Each
 * signed-in person is a function that sends requests with their own token.
 */
import { businessDateAt } from '@/core/dates/calendarDate';
import type { SessionExpectedCash } from '@/domain/open-till/types';
import type { CrossCashierSettlementsReport } from '@/domain/reports/useCrossCashierSettlements';
import type { ZReport } from '@/domain/reports/useZReport';
import { BRANCHES } from '../seed/businesses';
import { paymentMethodId } from '../seed/catalog';
import { tableId } from '../seed/floor';
import { memberId, SAMPLE_PASSWORD } from '../seed/people';
import { orderAt } from '../seed/staff';
import { SAMPLE_TILL } from '../seed/tills';
import { type Demo, startDemo } from '../startDemo';
import { isOpen } from './orderBook';

let demo: Demo;
// A fixed start at 16:00 UTC is 13:00 in Santiago in March, far from the change of business day,
// whatever the hour of the test run.
beforeAll(async () => {
  // Just after midnight, what was ordered before would be yesterday's.
  demo = await startDemo({ startAt: new Date('2026-03-03T16:00:00Z') });
});
afterAll(() => demo.close());

const CASH = paymentMethodId('Efectivo');

/**
 * A body makes the request a POST, which is why calls with nothing to say still pass `{}`. The
 * response status is not checked: a refusal comes back as its JSON and shows up only in what a
 * test expects of it.
 */
async function signIn(email: string) {
  const send = async (path: string, body?: object, token = '') => {
    const response = await fetch(`${demo.apiUrl}/${path}`, {
      method: body ? 'POST' : 'GET',
      headers: { Authorization: `Bearer ${token}`, 'X-Branch-Id': BRANCHES.center },
      body: body && JSON.stringify(body),
    });
    return response.json();
  };
  const { accessToken } = await send('auth/login', { email, password: SAMPLE_PASSWORD });
  return <Answer = { id: string }>(path: string, body?: object): Promise<Answer> =>
    send(path, body, accessToken);
}

/** Who took and who charged what others had taken. */
async function crossed() {
  // Each row becomes "taker, charger", in that order.
  const owner = await signIn('duena@boldo.test');
  const { rows } = await owner<CrossCashierSettlementsReport>(
    `reports/cross-cashier-settlements?dateFrom=${today()}&dateTo=${today()}`,
  );
  return rows.map(({ takenCashierName, chargedCashierName }) =>
    [takenCashierName, chargedCashierName].join(', '),
  );
}

/** Until five in the morning it is still the evening before. */
const today = () => businessDateAt(demo.clock.now().getTime(), 5, 'America/Santiago');

it('money counts in the till of whoever takes it or gives it back, and every closing adds up', async () => {
  const account = orderAt(demo, null, [['Completo italiano', 2]]);
  account.waiterId = memberId('caja@boldo.test');
  orderAt(demo, '2', [['Espresso', 1]]);
  const branch = demo.state.branches.get(BRANCHES.center);
  // The sample till is already open, so a second one needs the first setting. Manual completion
  // keeps a paid order open, which the end of this test relies on.
  Object.assign(branch?.settings ?? {}, {
    allowMultipleOpenSessions: true,
    posOrderCompletionMode: 'MANUAL',
  });
  const manager = await signIn('encargada@boldo.test');
  const { id: managersTill } = await manager('pos-sessions', { openingFloat: 10000 });

  const paid = await manager(`pos-orders/${account.id}/payments`, {
    paymentMethodId: CASH,
    amount: 7000,
    tip: 700,
    offlineId: 'account',
  });
  // Payments take two requests, one to record and one to complete.
  await manager(`pos-orders/${account.id}/payments/${paid.id}/complete`, {});
  const table = { tableId: tableId('2'), paymentMethodId: CASH, offlineId: 'table' };
  // The total is taken from the answer, so the expected cash does not depend on the price of an
  // espresso.
  const { total } = await manager<{ total: string }>('pos-orders/settle-table', table);
  await manager(`pos-orders/${account.id}/payments/${paid.id}/refund`, {
    amount: 3500,
    reason: 'Llegó frío',
  });

  const cashIn = (till: string) =>
    manager<SessionExpectedCash>(`pos-sessions/${till}/expected-cash`);
  // The cashier took the order, but the manager charged it, so the cashier's till stays at its
  // 50000.
  expect(await cashIn(SAMPLE_TILL)).toMatchObject({ expectedCash: '50000.00', cashOut: '0.00' });
  // Opening float, the 7000 with its tip of 700, and the table, less the refund: 14200 plus the
  // table's total.
  const expectedCash = 10000 + 7700 + Number(total) - 3500;
  expect(await cashIn(managersTill)).toMatchObject({
    expectedCash: expectedCash.toFixed(2),
    cashOut: '3500.00',
  });

  expect(await crossed()).toEqual(['Matías Soto, Daniela Cárcamo']);

  // What is paid and waits for the kitchen keeps no till open.
  expect(isOpen(account)).toBe(true);
  // The order is still open at this point, so a successful closing proves that it does not hold
  // the till.
  const cashier = await signIn('caja@boldo.test');
  expect(await cashier(`pos-sessions/${SAMPLE_TILL}/close`, { countedCash: 50000 })).toMatchObject({
    status: 'CLOSED',
    difference: '0.00',
  });
  // Both tills must be closed with matching counts for the day's report to show no difference.
  await manager(`pos-sessions/${managersTill}/close`, { countedCash: expectedCash });
  const owner = await signIn('duena@boldo.test');
  expect(await owner<ZReport>(`reports/z-report?date=${today()}`)).toMatchObject({
    totalCashOut: '3500.00',
    difference: '0.00',
  });
});

it('tells who charged what a colleague had taken, also at the till that they share', async () => {
  // Starts afresh, since the test before closed the sample till.
  demo.reset();
  const cashier = await signIn('caja@boldo.test');
  const ofCashier = orderAt(demo, null, [['Espresso', 1]]);
  ofCashier.waiterId = memberId('caja@boldo.test');
  // The second order keeps the waiter that `orderAt` gives it. The cashier charges that one too,
  // and the first check expects no row for it.
  const orders = [ofCashier, orderAt(demo, null, [['Espresso', 1]])];
  const charge = async (by: typeof cashier, offlineId: string) => {
    for (const { id } of orders) {
      // Both rounds pay the same orders, so the id joins order and round to stay distinct for each
      // payment.
      const payment = { paymentMethodId: CASH, amount: 500, offlineId: `${id} ${offlineId}` };
      const { id: paymentId } = await by(`pos-orders/${id}/payments`, payment);
      await by(`pos-orders/${id}/payments/${paymentId}/complete`, {});
    }
  };
  await charge(cashier, 'own');
  expect(await crossed()).toEqual([]);
  await charge(await signIn('encargada@boldo.test'), 'of the next shift');
  expect(await crossed()).toEqual(['Matías Soto, Daniela Cárcamo']);
});

it('waiters have no till, and work on those of the cashiers, each order with its own', async () => {
  demo.reset();
  const branch = demo.state.branches.get(BRANCHES.center);
  Object.assign(branch?.settings ?? {}, {
    allowMultipleOpenSessions: true,
    allowWaiterCharge: true,
    posOrderCompletionMode: 'MANUAL',
  });
  const manager = await signIn('encargada@boldo.test');
  // The manager has no till until she opens one, whereas the waiter below gets the cashier's
  // without opening any.
  expect(await manager('pos-sessions/active')).toBeNull();
  const { id: managersTill } = await manager('pos-sessions', { openingFloat: 10000 });

  const waiter = await signIn('garzon@boldo.test');
  expect(await waiter('pos-sessions/active')).toMatchObject({ id: SAMPLE_TILL });
  const account = orderAt(demo, '2', [['Completo italiano', 1]]);
  // Ties the order to a till other than the waiter's active one, so that the payment shows which
  // of the two decides.
  account.sessionId = managersTill;
  const payment = { paymentMethodId: CASH, amount: 3500, offlineId: 'by the waiter' };
  await waiter(`pos-orders/${account.id}/payments`, payment);
  // The payment is recorded but not completed yet, and already belongs to the order's till.
  expect(account.payments).toMatchObject([{ sessionId: managersTill }]);

  // Whoever finishes it once that one is closed has its money.
  Object.assign(demo.state.tills.get(managersTill) ?? {}, { status: 'CLOSED' });
  const cashier = await signIn('caja@boldo.test');
  // The manager's till was closed directly in the state. Completing the payment now moves it to
  // the till of the cashier who does so.
  await cashier(`pos-orders/${account.id}/payments/${account.payments[0]?.id}/complete`, {});
  expect(account.payments).toMatchObject([{ status: 'COMPLETED', sessionId: SAMPLE_TILL }]);
});
