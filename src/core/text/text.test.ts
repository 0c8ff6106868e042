/*
 * Checks the helpers by which typed text is compared, shortened or read: contrast, Spanish order,
 * cut names, names that count as one, and barcodes.
 */
import { compareByName } from './collation';
import { contrastRatio, meetsContrast, relativeLuminance } from './contrast';
import { cutName } from './cutName';
import { plainName } from './plainName';
import { barcodeOf } from './typedCodes';

it('measures contrast as WCAG 2 does', () => {
  expect(contrastRatio('#000000', '#FFFFFF')).toBeCloseTo(21);
  // These two greys lie on either side of the 4.5 limit: #777777 reaches 4.48 and just misses it.
  expect(contrastRatio('#777777', '#ffffff')).toBeCloseTo(4.48, 2);
  expect(meetsContrast('#777777', '#FFFFFF')).toBe(false);
  expect(meetsContrast('#767676', '#FFFFFF')).toBe(true);
  expect(relativeLuminance('  #ffffff ')).toBeCloseTo(1);
  expect(['#fff', '#FFFFFF80', 'white'].map(relativeLuminance)).toEqual([null, null, null]);
  expect(meetsContrast('white', '#FFFFFF')).toBe(true);
});

it('sorts names as Spanish does', () => {
  // By character code, "Á" and "Ñ" would both come after "Oca".
  const names = ['Oca', 'Ñame', 'Nuez', 'Árbol', 'Azúcar'].map((name) => ({ name }));
  expect(names.sort(compareByName).map(({ name }) => name)).toEqual([
    'Árbol',
    'Azúcar',
    'Nuez',
    'Ñame',
    'Oca',
  ]);
});

// At 13, " 12" takes three characters and leaves ten for "Terraza d…". A number of nine digits
// would leave three, fewer than it needs itself, so it is cut like any other text.
it.each([
  ['Terraza del jardín 12', 'Terraza del jardín 12', 21],
  ['Terraza del jardín 12', 'Terraza d… 12', 13],
  ['Terraza del jardín norte', 'Terraza del…', 13],
  ['Terraza 123456789', 'Terraza 1234…', 13],
])('cuts the name "%s" to "%s"', (name, cut, maxLength) => {
  expect(cutName(name, maxLength)).toBe(cut);
});

test.each([
  ['Hab. 12', ' hab 12', true],
  ['Hab. 12', 'HAB-12', true],
  ['José Ñu', 'jose nu', true],
  ['Juan 🎂', 'juan', true],
  ['12', '12', true],
  ['♥', ' ♥', true],
  ['Hab. 1', 'Hab. 12', false],
  ['Juan', 'Juan P.', false],
  ['♥', '—', false],
  ['—', '', false],
])('"%s" and "%s" are one name: %s', (one, other, isSame) => {
  expect(plainName(one) === plainName(other)).toBe(isSame);
});

// One letter is enough to keep the inner blanks; only the outer ones go.
test.each([
  [' 7 801234 500048 ', '7801234500048'],
  ['7801234500048', '7801234500048'],
  ['CAJA 12-A', 'CAJA 12-A'],
  [' VINO 12 750 ', 'VINO 12 750'],
])('the barcode "%s" is kept as a scanner reads it', (typed, read) => {
  expect(barcodeOf(typed)).toBe(read);
});
