/*
 * Pins down how names become colours and initials, and how picture addresses ask for a size. The
 * colours are fixed results, so another hash or another order of the palette fails here.
 */
import { contrastRatio } from '@/core/text/contrast';
import { initialColor } from './initialColor';
import { cldSquare, cldWidth } from './pictureUrl';
import { productColor } from './productColor';
import { productInitial } from './productInitial';

test.each([
  ['', '#F97316'],
  ['a', '#14B8A6'],
  ['Té', '#14B8A6'],
  // Its hash is negative: read as unsigned it would be another colour.
  ['Cerveza', '#F97316'],
])('the colour of %p is %p on every device', (name, color) => {
  // "a" hashes to 97, and 97 % 10 picks entry 7 of the palette. The empty name hashes to 0 and
  // gets the first.
  expect(productColor(name)).toBe(color);
  expect(productColor(name, 'rojo')).toBe(color);
  expect(productColor(name, '#123456')).toBe('#123456');
});

test.each(['#92400E', '#000000', '#6366F1'])('initials in %s can be read on their disc', (dark) => {
  // The disc of the lightest of them, on a sheet.
  expect(contrastRatio(initialColor(dark), '#252842')).toBeGreaterThanOrEqual(4.5);
  // A colour that is light enough comes back unchanged, from step 0.
  expect(initialColor('#EAB308')).toBe('#EAB308');
});

test('initials', () => {
  // The emoji takes two UTF-16 units and has to stay whole.
  expect(['  ñandú', '   ', '', '🍕 Pizza'].map(productInitial)).toEqual(['Ñ', '?', '?', '🍕']);
});

test('pictures are asked for in the size that is drawn', () => {
  const url = 'https://pictures.test/kova/image/upload/v1/cafe.jpg';
  expect(cldSquare(url, 104)).toBe(
    'https://pictures.test/kova/image/upload/c_fill,g_auto,w_104,h_104,f_auto,q_auto/v1/cafe.jpg',
  );
  expect(cldWidth(url)).toContain('/image/upload/c_fill,g_auto,w_400,f_auto,q_auto/v1/');
  expect(cldSquare('https://elsewhere.test/cafe.jpg')).toBe('https://elsewhere.test/cafe.jpg');
  // Null makes Picture show its fallback.
  expect(cldSquare('')).toBeNull();
});
