/*
 * Starts one demo filled with years of data and checks through its HTTP API that the lists are
 * long. The login in beforeAll yields the token that read sends with each request. Tests only
 * read, so they can share the demo in any order.
 */
import { type Demo, startDemo } from '../../startDemo';
import { BRANCHES } from '../businesses';
import { itemId } from '../inventory';
import { SAMPLE_PASSWORD } from '../people';
import { SAMPLE_TILL } from '../tills';

let demo: Demo;
let token: string;

beforeAll(async () => {
  demo = await startDemo({ situation: 'years' });
  const body = JSON.stringify({ email: 'duena@boldo.test', password: SAMPLE_PASSWORD });
  const answer = await fetch(`${demo.apiUrl}/auth/login`, { method: 'POST', body });
  token = (await answer.json()).accessToken;
});
afterAll(() => demo.close());

type Row = Record<string, unknown>;

async function read(path: string): Promise<{ items: Row[]; total: number }> {
  const headers = { Authorization: `Bearer ${token}`, 'X-Branch-Id': BRANCHES.center };
  // Some answers carry the total at the top and others under meta, which is looked at only when
  // the first is missing.
  const { items, meta, total } = await (await fetch(`${demo.apiUrl}/${path}`, { headers })).json();
  return { items, total: total ?? meta.total };
}

// These are lower bounds, not exact numbers, so a seed may grow without breaking them.
test.each([
  ['products', 3000],
  ['inventory-items', 3000],
  ['inventory-items?belowReorderPoint=true', 200],
  ['product-suppliers', 3000],
  ['suppliers', 200],
  ['categories', 100],
  ['modifier-groups', 100],
  ['promotions', 100],
  ['menu-plans', 100],
  ['purchase-orders', 300],
  ['users', 100],
  ['staff-shifts', 200],
  ['reviews', 300],
  ['gift-cards', 300],
  ['loyalty/accounts', 300],
  ['loyalty/transactions', 600],
  ['reservations', 300],
  ['demand-forecast/alerts', 200],
  ['print-jobs', 500],
  ['pos-sessions?status=CLOSED', 2000],
  [`pos-sessions/${SAMPLE_TILL}/cash-movements`, 100],
  [`inventory-items/${itemId('Harina')}/transactions`, 800],
  ['online-orders', 400],
  ['pos-orders', 1500],
  ['dining-tables', 100],
  ['audit-logs', 300],
])('after years, %s has at least %i records', async (path, count) => {
  // Compares the reported total, because the items are only one page of the list.
  expect((await read(path)).total).toBeGreaterThanOrEqual(count);
});

test('what people need today lies behind the first hundred', async () => {
  // The plans end with tomorrow's draft, so it is the last row of the second page.
  const [plan] = (await read('menu-plans?limit=100&page=2')).items.slice(-1);
  expect(plan).toMatchObject({ isPublished: false });
  // 130 expired promotions come first, which pushes the current one past the first hundred.
  const [promotion] = (await read('promotions?limit=100&page=2')).items.slice(-1);
  expect(promotion).toMatchObject({ name: 'Vecinos del barrio', isActive: true });
  // The colleagues were put before the sample people, so the cashier appears only here.
  const colleagues = (await read('users?limit=100&page=2')).items.map(({ email }) => email);
  expect(colleagues).toContain('caja@boldo.test');
  // Every twentieth purchase order is still on its way, so a page of a hundred should hold some.
  const olderOrders = (await read('purchase-orders?limit=100&page=2')).items;
  expect(olderOrders.map(({ status }) => status)).toContain('SENT');
});
