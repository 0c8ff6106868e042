import type { PagedList } from '@/core/cache/pagedList';
import type { OrderFilters } from './ordersApi';
import { isListed, placeOrder } from './showOrder';
import type { PosOrder } from './types';

const order = (id: string, fields: Partial<PosOrder> = {}) =>
  ({
    id,
    status: 'READY',
    locationId: 'center',
    createdAt: `2027-03-10T12:0${id}:00Z`,
    updatedAt: '2027-03-10T13:00:00Z',
    ...fields,
  }) as PosOrder;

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

it('the oldest of all comes to the end of a list that was read whole', () => {
  expect(placeOrder(pages(4), order('1'), true)[1]?.items.at(-1)?.id).toBe('1');
});
