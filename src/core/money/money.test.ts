/*
 * Pins the results of the money module to literal values. Both peso formatters share one table and
 * the tax split has another, so each row runs as a case of its own. Calculations that return a
 * `Decimal` are turned into numbers first, which lets the rows hold plain figures.
 */
import Decimal from 'decimal.js';
import type { TaxMode } from '@/core/session/types';
import {
  calculateChange,
  computeTaxBreakdown,
  formatAmount,
  formatCLP,
  formatMeasure,
  lineTotal,
  roundMoney,
} from './money';

it.each<[Parameters<typeof formatCLP>[0], string]>([
  ['8900.00', '$8.900'],
  [10_000_000, '$10.000.000'],
  [999, '$999'],
  ['2580.5', '$2.581'],
  ['2580.49', '$2.580'],
  [-2580.5, '-$2.581'],
  [-0.4, '$0'],
  [-0.5, '-$1'],
  [null, '$0'],
  [undefined, '$0'],
  ['', '$0'],
  ['abc', '$0'],
  [Number.NaN, '$0'],
  [new Decimal(Number.POSITIVE_INFINITY), '$0'],
])('shows %p as %s', (amount, text) => {
  expect(formatCLP(amount)).toBe(text);
  // The same row serves both formatters, as only "$" differs: "-$2.581" becomes "-2.581".
  expect(formatAmount(amount)).toBe(text.replace('$', ''));
});

// For 1000 including 19 %, 1000 / 1.19 = 840.34 gives net 840, and the tax is the rest, 160. An
// `undefined` rate means 19, `null` means 0.
it.each<[string, number | null | undefined, TaxMode | undefined, number[]]>([
  ['1190', 19, 'INCLUSIVE', [1000, 190, 1190]],
  ['1000', 19, undefined, [840, 160, 1000]],
  ['2580.5', 19, 'INCLUSIVE', [2168, 412.5, 2580.5]],
  ['50', 19, 'EXCLUSIVE', [50, 10, 60]],
  ['2580.5', 19, 'EXCLUSIVE', [2580.5, 490, 3070.5]],
  ['1190', undefined, 'INCLUSIVE', [1000, 190, 1190]],
  ['1190', null, 'EXCLUSIVE', [1190, 0, 1190]],
  ['1190', 0, 'INCLUSIVE', [1190, 0, 1190]],
  ['1190', -5, 'EXCLUSIVE', [1190, 0, 1190]],
  ['abc', 19, 'INCLUSIVE', [0, 0, 0]],
])('splits %s at a rate of %p, %s', (amount, rate, mode, expected) => {
  const { net, tax, total } = computeTaxBreakdown(amount, rate, mode);
  expect([net, tax, total].map(Number)).toEqual(expected);
});

it('rounds exactly, where floating point would lose a cent', () => {
  // As a double, 2.675 lies just below its written value, so `toFixed(2)` gives "2.67".
  expect(roundMoney(2.675)).toBe(2.68);
  expect(lineTotal(1000, 3, 10)).toBe(2700);
  expect(lineTotal('0.335', 1)).toBe(0.34);
  // Unlike the formatters, it doesn't count unreadable input as 0.
  expect(() => lineTotal('abc', 1)).toThrow();
});

it('gives change only for what was paid too much', () => {
  const change = (total: number, received: number) =>
    Number(calculateChange(new Decimal(total), new Decimal(received)));
  expect([change(5000, 4000), change(5000, 5000), change(5000, 10_000)]).toEqual([0, 0, 5000]);
});

it('writes quantities without idle zeros', () => {
  expect(['0.250', '2.000', 1.5, 'abc'].map(formatMeasure)).toEqual(['0.25', '2', '1.5', 'abc']);
});
