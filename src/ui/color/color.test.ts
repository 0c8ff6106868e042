/*
 * Checks the colour helpers without drawing anything: which texts count as a colour, the
 * conversion in both directions, and the mark chosen for a swatch. The palette serves as sample
 * data, so a new colour there is tested here too.
 */
import { COLOR_PALETTE } from './colorPalette';
import { normalizeHex, swatchCheckColor } from './hexColor';
import { hexToHsv, hsvToHex } from './hsv';

test.each([
  ['  #a1b2c3 ', '#A1B2C3'],
  ['#ABC', ''],
  ['A1B2C3', ''],
  ['#A1B2C3FF', ''],
  ['#12', ''],
])('%p is the colour %p', (text, hex) => {
  expect(normalizeHex(text)).toBe(hex);
});

// A hue below 0 or at 360 wraps: -30 is read as 330, halfway between magenta and red.
test.each([
  [{ hue: 120, saturation: 0.5, value: 0.5 }, '#408040'],
  [{ hue: -30, saturation: 1, value: 1 }, '#FF0080'],
  [{ hue: 360, saturation: 1, value: 1 }, '#FF0000'],
  [{ hue: 200, saturation: 1, value: 0 }, '#000000'],
])('%p is drawn as %s', (hsv, hex) => {
  expect(hsvToHex(hsv)).toBe(hex);
});

test('every colour comes back from its hue, saturation and brightness', () => {
  expect(hexToHsv('#808080')).toEqual({ hue: 0, saturation: 0, value: 128 / 255 });
  // The greys and the very dark colour are where rounding or a division by zero would show first.
  const colors = [...COLOR_PALETTE.map(({ hex }) => hex), '#808080', '#000000', '#010203'];
  expect(colors.map((hex) => hsvToHex(hexToHsv(hex)))).toEqual(colors);
});

test('the mark on a swatch is light only where a dark one would be lost', () => {
  const light = COLOR_PALETTE.filter(({ hex }) => swatchCheckColor(hex) === '#FFFFFF');
  expect(light.map(({ name }) => name)).toEqual(['Índigo', 'Casi negro']);
  expect(swatchCheckColor('rojo')).toBe('#FFFFFF');
});
