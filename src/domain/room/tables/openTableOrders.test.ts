/*
 * Checks that the open orders of tables are collected page by page, complete or not at all, and
 * then grouped by table in order of age. The loader gets made-up pages in place of a server, and
 * its answer is joined into one string of ids, so a single comparison shows both content and
 * order.
 */
import type { PagedList } from '@/core/cache/pagedList';
import type { PosOrder } from '@/domain/orders/types';
import { groupByTable, loadOpenTableOrders } from './openTableOrders';

type Page = PagedList<PosOrder>;

const pageOf = (ids: string, meta: Partial<Page['meta']>): Page => ({
  items: [...ids].map((id) => ({ id }) as PosOrder),
  meta: { page: 1, total: 3, limit: 2, totalPages: 2, ...meta },
});

const first = pageOf('ab', {});

const load = async (...pages: Page[]) => {
  // Pages count from 1, the array from 0. A page that the case doesn't give comes back empty under
  // its own number.
  const orders = await loadOpenTableOrders(async (page) => pages[page - 1] ?? pageOf('', { page }));
  return orders.map(({ id }) => id).join('');
};

it('answers every open order', async () => {
  expect(await load(first, pageOf('c', { page: 2 }))).toBe('abc');
  // No orders make ceil(0 / 2) = 0 pages, which agrees with the count told, so `first` is never
  // asked for.
  expect(await load(pageOf('', { total: 0, totalPages: 0 }), first)).toBe('');
});

// With "ab" and then "b", three orders match the total of 3, and only the two distinct ids give
// the repetition away.
it.each<[string, Page[], string]>([
  ['nobody counts the pages', [pageOf('ab', { totalPages: undefined })], 'No se pudo verificar'],
  ['the page count is wrong', [pageOf('ab', { totalPages: 1 })], 'No se pudo verificar'],
  ['an order came meanwhile', [first, pageOf('c', { page: 2, total: 4 })], 'Las cuentas cambiaron'],
  ['another page comes', [first, pageOf('c', {})], 'Las cuentas cambiaron'],
  ['an order comes twice', [first, pageOf('b', { page: 2 })], 'está incompleta'],
  ['an order is missing', [first, pageOf('', { page: 2 })], 'está incompleta'],
])('answers none when %s', async (_case, pages, message) => {
  await expect(load(...pages)).rejects.toThrow(message);
});

it('finds the orders of each table, the latest last', () => {
  const order = (id: string, tableId: string | null, minute: number, status = 'PENDING') =>
    ({ id, tableId, status, createdAt: `2026-03-02T12:0${minute}:00Z` }) as PosOrder;
  const { byTable, byTableList } = groupByTable([
    order('second', 'T1', 2, 'DELIVERED'),
    order('first', 'T1', 1),
    order('of a state that came later', 'T3', 1, 'SERVED'),
    order('paid', 'T2', 3, 'COMPLETED'),
    order('takeaway', null, 3),
  ]);
  expect([...byTableList].map(([id, orders]) => [id, ...orders.map((one) => one.id)])).toEqual([
    ['T1', 'first', 'second'],
    ['T3', 'of a state that came later'],
  ]);
  expect(byTable.get('T1')?.id).toBe('second');
});
