/*
 * Checks what a member may do with records of one branch while working in another. Each call signs
 * in over HTTP as the owner, names the beach branch in a header and yields just the status. One
 * demo serves all tests and is reset before each, so every case starts from the same seed.
 */
import { BRANCHES } from '../seed/businesses';
import { paymentMethodId } from '../seed/catalog';
import { tableId } from '../seed/floor';
import { SAMPLE_PASSWORD } from '../seed/people';
import { printerId } from '../seed/printers';
import { orderAt } from '../seed/staff';
import { SAMPLE_TILL } from '../seed/tills';
import { type Demo, startDemo } from '../startDemo';

let demo: Demo;
beforeAll(async () => {
  demo = await startDemo();
});
afterAll(() => demo.close());
beforeEach(() => demo.reset());

/** What is answered to the owner while she works in Concón. */
async function askFromConcon(method: string, path: string, body?: object) {
  // Signing in uses this too, before there is a token, hence the empty default. Without content
  // the body stays undefined, as `fetch` refuses a GET that has one.
  const send = async (to: string, how: string, content?: object, token = '') =>
    fetch(`${demo.apiUrl}/${to}`, {
      method: how,
      headers: { Authorization: `Bearer ${token}`, 'X-Branch-Id': BRANCHES.beach },
      body: content && JSON.stringify(content),
    });
  const credentials = { email: 'duena@boldo.test', password: SAMPLE_PASSWORD };
  const { accessToken } = await (await send('auth/login', 'POST', credentials)).json();
  return (await send(path, method, body, accessToken)).status;
}

const payment = { paymentMethodId: paymentMethodId('Efectivo'), amount: 1990, offlineId: 'pago' };
const refund = { strategy: 'ORIGINAL', reason: 'Llegó frío' };
const ticket = { printerId: printerId('Caja'), orderId: null, type: 'TEST', payloadJson: {} };

// Reading passes because `recordAsked` lets a GET look into other branches. The changes get 409
// and not 404: she works in the record's branch too, and only has to enter it first. Paths are
// functions because the order's id exists only once its test runs.
test.each<[string, number, string, (orderId: string) => string, object?]>([
  ['reads an order', 200, 'GET', (id) => `pos-orders/${id}`],
  ['charges it', 409, 'POST', (id) => `pos-orders/${id}/payments`, payment],
  ['refunds it', 409, 'POST', (id) => `pos-orders/${id}/payments/refund-order`, refund],
  ['changes a table', 409, 'PATCH', () => `dining-tables/${tableId('T1')}`, { seats: 2 }],
  ['prints', 409, 'POST', () => 'print-jobs', ticket],
])('from another branch somebody %s: %i', async (_what, status, method, path, body = undefined) => {
  const order = orderAt(demo, null, [['Espresso', 1]]);
  expect(await askFromConcon(method, path(order.id), body)).toBe(status);
});

it('lets a supervisor close the tills of all branches', async () => {
  const path = `pos-sessions/${SAMPLE_TILL}/close`;
  expect(await askFromConcon('POST', path, { countedCash: 0 })).toBe(200);
});
