/*
 * Follows typed amounts in both directions: from the text to the canonical value, and from that
 * value back to what is shown. The two needn't match, since "1.5" comes back as "1,5". The last
 * table covers how the kind of a discount or charge decides what stays of a typed value.
 */
import { valueForKind } from '../text/quantity';
import {
  formatDecimalMoneyInput,
  formatMoneyInput,
  normalizeDecimalMoneyInput,
} from './moneyInput';

test.each([
  ['2480135', '2.480.135'],
  ['-1500', '-1.500'],
  ['0012', '0.012'],
  ['-', '-'],
  ['', ''],
  [1500, '1.500'],
])('whole amount %p shows as %p', (value, shown) => {
  expect(formatMoneyInput(value)).toBe(shown);
});

// "1.500" is a grouped thousand, but "0.500" has decimals, as only zeros precede the mark. In
// "1,000.50" the comma wins as decimal mark, and the dot is dropped.
test.each([
  ['2.480,5', '2480.5', '2.480,5'],
  ['1,2,3', '12.3', '12,3'],
  ['1.5', '1.5', '1,5'],
  ['1.500', '1500', '1.500'],
  ['2.480.75', '2480.75', '2.480,75'],
  ['12.', '12.', '12,'],
  ['0.500', '0.500', '0,500'],
  [',5', '.5', ',5'],
  ['007,5', '7.5', '7,5'],
  ['1,000.50', '1.00050', '1,00050'],
  ['-3,5', '-3.5', '-3,5'],
  ['-', '-', '-'],
])('decimal text %p reads %p and shows as %p', (text, value, shown) => {
  expect(normalizeDecimalMoneyInput(text)).toBe(value);
  expect(formatDecimalMoneyInput(value)).toBe(shown);
});

test('with "," grouping the decimal mark is "."', () => {
  expect(normalizeDecimalMoneyInput('2,480.5', ',')).toBe('2480.5');
  expect(normalizeDecimalMoneyInput('1,5', ',')).toBe('1.5');
  expect(normalizeDecimalMoneyInput('1,500', ',')).toBe('1500');
  expect(formatDecimalMoneyInput('2480.5', ',')).toBe('2,480.5');
});

test.each([
  ['12.5', '', '12.5'],
  ['12.', '12', '12.'],
  ['10.00', '10', '10.00'],
])('of a typed %p stays %p as an amount of pesos, and %p as a percentage', (typed, ...kept) => {
  expect(['FIXED', 'PERCENT'].map((kind) => valueForKind(kind, typed))).toEqual(kept);
});
