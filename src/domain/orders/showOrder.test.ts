/*
 * Checks how an order told by the server gets into cached lists, from the single decisions to the
 * whole path. First come the filters that decide whether a list has it, then its place among the
 * pages that were read. The last cases run showOrder on a real query cache and compare the list of
 * orders with the account of the table, which must both end up with the same order.
 */
import { QueryClient } from '@tanstack/react-query';
import type { PagedList } from '@/core/cache/pagedList';
import { orderKeys, tableKeys } from '@/core/cache/queryKeys';
import type { OrderFilters } from './ordersApi';
import { isListed, placeOrder, showOrder } from './showOrder';
import type { PosOrder } from './types';

/**
 * The id is also the minute of `createdAt`, so a higher id is a newer order. Only ids of one digit
 * give a valid time.
 */
const order = (id: string, fields: Partial<PosOrder> = {}) =>
  ({
    id,
    status: 'READY',
    locationId: 'center',
    createdAt: `2027-03-10T12:0${id}:00Z`,
    updatedAt: '2027-03-10T13:00:00Z',
    ...fields,
  }) as PosOrder;

// Undefined needs a filter that can't be judged here, such as a search, and no other that rules
// the order out: PENDING with a search is a plain false. Null and empty filters count as unset.
it.each<[OrderFilters, boolean | undefined]>([
  [{ open: 'true', limit: 50, locationId: 'center' }, true],
  [{ open: 'false', locationId: 'center' }, false],
  [{ open: true, locationId: 'beach' }, false],
  [{ status: 'READY', locationId: null }, true],
  [{ status: 'PENDING', search: 'Ana' }, false],
  [{ status: '', search: 'Ana' }, undefined],
])('a ready order of the center is in the list %j: %s', (filters, expected) => {
  expect(isListed(order('1'), filters)).toBe(expected);
});

/** Two pages of two orders are read, the newest first, of more than the server has. */
const pages = (total = 9): PagedList<PosOrder>[] => [
  { items: [order('8'), order('6')], meta: { page: 1, limit: 2, total } },
  { items: [order('5'), order('3')], meta: { page: 2, limit: 2, total } },
];

const later = { updatedAt: '2027-03-10T14:00:00Z' };
const earlier = { updatedAt: '2027-03-10T12:00:00Z' };

// Order 4 passes the first page, which has nothing older and isn't the last (1 * 2 < 9), and lands
// before 3 on the second. Order 1 finds nothing older, and 2 * 2 < 9 says that unread rows may
// come before it.
it.each<[string, PosOrder, boolean | undefined, string]>([
  ['a new one stands first', order('9'), true, '986 53'],
  ['one that begins to belong comes to its place', order('4'), true, '86 543'],
  ['one further down than was read stays away', order('1'), true, '86 53'],
  ['one that may belong is left to the next reading', order('9'), undefined, '86 53'],
  ['a known one keeps its place', order('6', { ...later, notes: '!' }), undefined, '86! 53'],
  ['an older event changes nothing', order('6', { ...earlier, notes: '!' }), true, '86 53'],
  ['one that is closed goes', order('5', later), false, '86 3'],
])('%s', (_case, changed, belongs, expected) => {
  const shown = placeOrder(pages(), changed, belongs).map(({ items }) =>
    items.map(({ id, notes }) => id + (notes ?? '')).join(''),
  );
  expect(shown.join(' ')).toBe(expected);
});

// With a total of 4, the second page reaches the end (2 * 2 >= 4), so it takes an order older than
// all of its own.
it('the oldest of all comes to the end of a list that was read whole', () => {
  expect(placeOrder(pages(4), order('1'), true)[1]?.items.at(-1)?.id).toBe('1');
});

const account = {
  ...order('1'),
  tableId: 'T1',
  orderName: 'Ana',
  notes: 'Sin sal',
  qrToken: null,
  total: '9000.00',
  amountPaid: '3000.00',
};

/** What the list of orders and the account of its table have of an order that the service tells once more. */
function shownAfter(
  changes: object,
  write = (fields: object) => fields,
  /** Nobody could look for a payment on the web then. */
  paidOnWeb: number | null = null,
) {
  const client = new QueryClient();
  const list = orderKeys.list({ open: 'true' });
  const atTables = tableKeys.openOrders('center');
  const known = { ...write(account), paidOnWeb };
  client.setQueryData(list, { items: [known], meta: { page: 1, limit: 50, total: 1 } });
  client.setQueryData(atTables, [known]);
  // The round trip through JSON drops fields that are undefined, as they would be missing from an
  // event. Nulls survive it unless `write` has removed them.
  const told = JSON.parse(JSON.stringify(write({ ...account, ...later, ...changes })));
  showOrder(client, told);
  const { items = [] } = client.getQueryData<PagedList<PosOrder>>(list) ?? {};
  const shown = [...items, ...(client.getQueryData<PosOrder[]>(atTables) ?? [])];
  client.clear();
  return { told, shown };
}

const withoutNulls = (fields: object) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== null));

it.each<[string, Partial<PosOrder>]>([
  ['its guests have left the table', { tableId: null }],
  ['they have moved to another one', { tableId: 'T2' }],
  ['their name was taken away', { orderName: null }],
  ['its note was deleted', { notes: null }],
  ['it was paid', { amountPaid: '9000.00' }],
  ['money went back', { amountPaid: '0.00' }],
])('an order shows that %s, however the service writes what is empty', (_what, changes) => {
  // Undefined falls back to the default `write`, which keeps nulls as they are.
  for (const write of [undefined, withoutNulls]) {
    const { told, shown } = shownAfter(changes, write);
    expect(shown).toEqual([told, told]);
  }
});

it('guests have left their table, too, where events alone leave out what is empty', () => {
  const gone = { tableId: undefined, notes: 'Ya', qrToken: undefined };
  const { shown } = shownAfter(gone);
  // Missing and null both mean no table here, so either passes.
  expect(shown.map(({ tableId }) => tableId ?? null)).toEqual([null, null]);
});

it.each([
  ['', null],
  [', with what was paid on the web', 1000],
])('what an event doesn’t tell of an order stays as it was known%s', (_what, paidOnWeb) => {
  const changes = { amountPaid: undefined, total: '9500.00' };
  for (const write of [undefined, withoutNulls]) {
    const { told, shown } = shownAfter(changes, write, paidOnWeb);
    // The total comes from the event and the paid amount from the cache. A known 1000 from the web
    // must survive, but a null must not: it spreads to nothing here, and toEqual tells null from a
    // missing field.
    const now = { ...told, amountPaid: '3000.00', ...(paidOnWeb && { paidOnWeb }) };
    expect(shown).toEqual([now, now]);
  }
});
