/*
 * Checks how export files are named and which reports each permission brings, in their order.
 */
import { exportFileName } from './exportedFile';
import { exportTargetsFor } from './exportTargets';

it.each([
  ['margen', { dateFrom: '2025-03-01', dateTo: '2025-03-31' }, 'margen_2025-03-01_2025-03-31.csv'],
  ['productos', {}, 'productos.csv'],
  ['Caja / Año', { dateFrom: '', dateTo: '../..' }, 'caja-a-o_..-...csv'],
])('names the file of %s', (stem, days, name) => {
  // The third case loses its empty first day, turns " / " into a single dash and "ñ" into another,
  // and keeps the dots of "../.." but not its slash.
  expect(exportFileName(stem, days, 'csv')).toBe(name);
});

it.each([
  [true, false, 'sales-trend product-performance payments-summary'],
  [
    false,
    true,
    'margin cash-variance cashier-performance cross-cashier-settlements refunds-discounts inventory',
  ],
])('who sees daily figures (%p) and detailed ones (%p) takes home %s', (...access) => {
  const [canDaily, canDetailed, paths] = access;
  const targets = exportTargetsFor({ canDaily, canDetailed });
  expect(targets.map(({ path }) => path).join(' ')).toBe(paths);
});
