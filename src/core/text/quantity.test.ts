import { formatDecimalMoneyInput } from '../money/moneyInput';
import {
  formatQuantity,
  plainQuantity,
  type QuantityKind,
  quantityKind,
  readQuantity,
} from './quantity';

/** What the field shows after each key, and what is sent in the end. */
function type(keys: string, kind: QuantityKind) {
  let value = '';
  for (const key of keys) {
    const shown = formatDecimalMoneyInput(value);
    value = readQuantity(shown + key, shown, kind);
  }
  return [formatDecimalMoneyInput(value), plainQuantity(value)];
}

test.each([
  ['1.000', 'unidad', '1.000', '1000'],
  ['12500', 'cajas', '12.500', '12500'],
  ['1,5', 'unidad', '1,', '1'],
  ['1,5', 'kg', '1,5', '1.5'],
  ['1.5', 'Kg', '1,5', '1.5'],
  ['1.250', 'kg', '1,250', '1.25'],
  ['1500', 'g', '1.500', '1500'],
  ['1.000', 'g', '1.000', '1000'],
  ['12.500', 'ml', '12.500', '12500'],
  ['2.5', 'gr', '2,5', '2.5'],
  ['1500,25', 'ml', '1.500,25', '1500.25'],
  ['1,5,3', 'L', '1,53', '1.53'],
  [',5', 'litros', ',5', '0.5'],
  ['-3 kg', 'kg', '3', '3'],
  [',', 'kg', ',', ''],
  ['0', 'kg', '0', '0'],
])('the keys "%s" in %s show "%s" and mean "%s"', (keys, unit, shown, sent) => {
  expect(type(keys, quantityKind(unit))).toEqual([shown, sent]);
});

test.each([
  ['1.000', '1.000', '1000'],
  ['12.500', '12.500', '12500'],
  ['1,5', '1,5', '1.5'],
  ['1.5', '1,5', '1.5'],
  ['0.125', '0,125', '0.125'],
])(
  'of pieces that are used in parts, the keys "%s" show "%s" and mean "%s"',
  (keys, shown, sent) => {
    expect(type(keys, 'parts')).toEqual([shown, sent]);
  },
);

test.each([
  ['1.000', '1000', '1000'],
  ['0.250', '0.250', '0.'],
  ['12,00', '12.00', '12.'],
  ['2.480,5 kg', '2480.5', '2480.'],
])('a pasted "%s" is %s when weighed and %s in pieces', (text, weighed, pieces) => {
  expect(readQuantity(text, '', 'measure')).toBe(weighed);
  expect(readQuantity(text, '', 'pieces')).toBe(pieces);
});

it('writes stored quantities as they are typed', () => {
  expect(['1500.250', '2.000', '-0.5', '100'].map(formatQuantity)).toEqual([
    '1.500,25',
    '2',
    '-0,5',
    '100',
  ]);
});
