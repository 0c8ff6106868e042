import type { OnlineOrder } from '@/domain/orders/online/types';
import { tableAccessibilityLabel } from './tableStatus';
import type { DiningTable } from './types';
import { withOrdersToAccept } from './withOrdersToAccept';

const table = (code: string, more: Partial<DiningTable> = {}) =>
  ({ id: `id of ${code}`, code, seats: 2, status: 'AVAILABLE', ...more }) as DiningTable;

const order = (tableCode: string | null, channel = 'QR') => ({ tableCode, channel }) as OnlineOrder;

it.each([
  [{}, 'disponible'],
  [{ hasUnsentOrder: true }, 'ocupada'],
  [{ managedVisit: {} }, 'ocupada'],
  [{ managedVisit: {}, status: 'CLEANING' }, 'limpieza'],
] as const)('guests at a table with %j make it "%s"', (more, status) => {
  expect(tableAccessibilityLabel(table('1', more))).toBe(`Mesa 1, ${status}, 2 personas`);
});

it('shows what was ordered by QR where the guests sit, also at joined tables', () => {
  const tables = [table('1'), table('2', { mergedIntoTableId: 'id of 1' }), table('3')];
  const waiting = [order('1'), order('2'), order('3', 'ONLINE'), order(null)];
  expect(withOrdersToAccept(tables, waiting).map(tableAccessibilityLabel)).toEqual([
    'Mesa 1, 2 por aceptar, 2 personas',
    'Mesa 2, disponible, 2 personas',
    'Mesa 3, disponible, 2 personas',
  ]);
});
