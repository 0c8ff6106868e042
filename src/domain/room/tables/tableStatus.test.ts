/*
 * Checks the words that a screen reader gets for a table, by running made-up tables through
 * withGuests and then tableAccessibilityLabel. The first test covers how the states of two joined
 * tables merge into that of the main one, the second what only this device or a waiting web order
 * knows.
 */
import type { OnlineOrder } from '@/domain/orders/online/types';
import { tableAccessibilityLabel } from './tableStatus';
import type { DiningTable } from './types';
import { withGuests } from './withGuests';

const table = (code: string, more: Partial<DiningTable> = {}) =>
  ({ id: `id of ${code}`, code, seats: 2, status: 'AVAILABLE', ...more }) as DiningTable;

const order = (tableCode: string | null, channel = 'QR') => ({ tableCode, channel }) as OnlineOrder;

/**
 * With no unsent or waiting orders, the table of cases depends on status, isActive and
 * managedVisit alone.
 */
const NOBODY = { unsentTableIds: new Set<string>(), waiting: [] };
const visit = { managedVisit: {} };

it.each([
  [{}, {}, 'disponible'],
  [visit, {}, 'ocupada'],
  [{ ...visit, status: 'RESERVED' }, {}, 'ocupada'],
  [{ ...visit, status: 'CLEANING' }, {}, 'limpieza'],
  [{}, visit, 'ocupada'],
  [{ status: 'RESERVED' }, visit, 'ocupada'],
  [{}, { status: 'OCCUPIED' }, 'ocupada'],
  [{}, { status: 'RESERVED' }, 'reservada'],
  [{ isActive: false }, {}, 'inactiva'],
  [{ isActive: false }, { status: 'OCCUPIED' }, 'ocupada'],
  [{ status: 'CLEANING' }, { status: 'OCCUPIED' }, 'ocupada'],
] as const)('a table that is %j, with one that is %j joined to it, is "%s"', (own, other, text) => {
  const joined = table('2', { ...other, mergedIntoTableId: 'id of 1' });
  const [main] = withGuests([table('1', own), joined], NOBODY);
  // It stays at "2 personas" though both tables have two seats: withGuests merges states, not
  // seats.
  expect(main && tableAccessibilityLabel(main)).toBe(`Mesa 1, ${text}, 2 personas`);
});

it('finds guests of whom the server knows nothing yet, also at joined tables', () => {
  const tables = [
    table('1'),
    table('2', { mergedIntoTableId: 'id of 1' }),
    table('3'),
    table('4'),
    table('5', { mergedIntoTableId: 'id of 4' }),
  ];
  // Tables 1 and 2 have one QR order each, which add up to "2 por aceptar" at table 1. The ONLINE
  // order leaves table 3 free, and the one without a table code matches none.
  const waiting = [order('1'), order('2'), order('3', 'ONLINE'), order(null)];
  const seated = withGuests(tables, { waiting, unsentTableIds: new Set(['id of 5', undefined]) });
  const main = seated.filter(({ mergedIntoTableId }) => !mergedIntoTableId);
  expect(main.map(tableAccessibilityLabel)).toEqual([
    'Mesa 1, 2 por aceptar, 2 personas',
    'Mesa 3, disponible, 2 personas',
    'Mesa 4, ocupada, 2 personas',
  ]);
});
