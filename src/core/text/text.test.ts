import { compareByName } from './collation';
import { contrastRatio, meetsContrast, relativeLuminance } from './contrast';
import { trimQty } from './inventory';

it('drops the zeros after a decimal point, and only those', () => {
  const quantities = ['1.500', '2.000', '10.50', '100.0', '0.000', '100', '5.'];
  expect(quantities.map(trimQty)).toEqual(['1.5', '2', '10.5', '100', '0', '100', '5.']);
});

it('measures contrast as WCAG 2 does', () => {
  expect(contrastRatio('#000000', '#FFFFFF')).toBeCloseTo(21);
  expect(contrastRatio('#777777', '#ffffff')).toBeCloseTo(4.48, 2);
  expect(meetsContrast('#777777', '#FFFFFF')).toBe(false);
  expect(meetsContrast('#767676', '#FFFFFF')).toBe(true);
  expect(relativeLuminance('  #ffffff ')).toBeCloseTo(1);
  expect(['#fff', '#FFFFFF80', 'white'].map(relativeLuminance)).toEqual([null, null, null]);
  expect(meetsContrast('white', '#FFFFFF')).toBe(true);
});

it('sorts names as Spanish does', () => {
  const names = ['Oca', 'Ñame', 'Nuez', 'Árbol', 'Azúcar'].map((name) => ({ name }));
  expect(names.sort(compareByName).map(({ name }) => name)).toEqual([
    'Árbol',
    'Azúcar',
    'Nuez',
    'Ñame',
    'Oca',
  ]);
});
