/*
 * Pins how quantities pass from typing to sending to reading: typed and stored values have a point
 * before their decimals, read ones a comma, with points between thousands.
 */
import { formatQuantity, isWhole, plainQuantity, withUnit } from './quantity';

it('sends what is there of a half-typed quantity, and knows pieces by their lack of decimals', () => {
  // A lone "." holds no digit, so it is sent as empty and not as zero.
  expect(['1.', '.5', '1.250', '.', ''].map(plainQuantity)).toEqual(['1', '0.5', '1.25', '', '']);
  expect(['1.', '12.00', '3.5', ''].map(isWhole)).toEqual([true, true, false, true]);
});

it('writes stored quantities as they are typed', () => {
  expect(['1500.250', '2.000', '-0.5', '100', ''].map(formatQuantity)).toEqual([
    '1.500,25',
    '2',
    '-0,5',
    '100',
    '0',
  ]);
});

test.each([
  ['48', 'unidad', '48 unidades'],
  ['-1.000', 'caja', '-1 caja'],
  ['0.5', 'unidad', '0,5 unidades'],
  ['1500.250', 'kg', '1.500,25 kg'],
  ['2', '', '2'],
])('%s of "%s" reads %s', (quantity, unit, text) => {
  expect(withUnit(quantity, unit)).toBe(text);
});
