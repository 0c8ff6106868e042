import { compareByName } from './collation';
import { contrastRatio, meetsContrast, relativeLuminance } from './contrast';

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
