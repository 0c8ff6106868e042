/*
 * Checks two of the habits that differ between services: how bodies are written out, and in which
 * order lists come. The first table runs each body through `writeOut` with the other rules and
 * then with the usual ones. The second part calls `inListOrder` directly, without rules or page
 * sizes.
 */
import { rulesBy } from './habits';
import { inListOrder } from './listOrder';
import { writeOut } from './writeOut';

const other = rulesBy('other');

test.each<[string, string, object, object]>([
  ['an order', 'pos-orders/7', { total: '1500.00', orderName: null }, { total: 1500 }],
  ['its event', 'order:updated', { total: '1500.50', tableId: null }, { total: 1500.5 }],
  [
    'its lines',
    'pos-orders/7',
    { items: [{ unitPrice: '1500.00' }] },
    { items: [{ unitPrice: '1500' }] },
  ],
  ['a size', 'products/7/variants', { price: '0.50', cost: null }, { price: '0.5' }],
  [
    'a report',
    'reports/margin',
    { margin: '-20.00', label: '7.50' },
    { margin: -20, label: '7.50' },
  ],
  ['what people typed', 'products', { name: '7.50', sku: '10.00' }, { name: '7.50', sku: '10.00' }],
  [
    'what a client stored whole',
    'print-jobs',
    { payloadJson: { total: '1500.00', note: null } },
    { payloadJson: { total: '1500.00', note: null } },
  ],
])('%s has short amounts and no empty fields', (_what, source, body, written) => {
  expect(writeOut(other, source, body)).toEqual(written);
  // `toBe` asks for the very same object: by the usual rules the body is handed on, not copied.
  expect(writeOut(rulesBy('usual'), source, body)).toBe(body);
});

describe('a list', () => {
  const rowsOf = (path: string, rows: object[], page: number) =>
    inListOrder(path, rows, page).map((row) => ('id' in row ? row.id : row));

  test('is turned round, and loses one of its equal rows at each border between two pages', () => {
    const rows = [1, 2, 3, 4, 5].map((id) => ({ id }));
    expect(rowsOf('products', rows, 1)).toEqual([5, 4, 3, 2, 1]);
    // Page 2 moves the equal rows by one. With two rows a page, page 1 shows 5 and 4, page 2 shows
    // 2 and 1, and 3 is lost.
    expect(rowsOf('products', rows, 2)).toEqual([4, 3, 2, 1, 5]);
  });

  test('keeps an order that says something, but for rows that share a place', () => {
    const rows = [1, 2, 2, 3].map((sortOrder, id) => ({ id, sortOrder }));
    expect(rowsOf('products/7/variants', rows, 1)).toEqual([0, 1, 2, 3]);
    // Only ids 1 and 2 share a `sortOrder`, so only they change places.
    expect(rowsOf('products/7/variants', rows, 2)).toEqual([0, 2, 1, 3]);
  });
});
