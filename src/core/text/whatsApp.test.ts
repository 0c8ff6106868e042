/*
 * Checks which phone notes lead to a chat: the first stretch with eight digits or more is taken,
 * and nine digits that begin with 9 get 56 in front.
 */
import { buildWhatsAppUrl, toWhatsAppNumber } from './whatsApp';

// "22345678" is long enough to be picked, yet too short for a chat, which takes ten to fifteen
// digits.
test.each([
  ['+56 9 8765 4321', '56987654321'],
  ['987654321', '56987654321'],
  ['+54 9 11 2345 6789', '5491123456789'],
  ['9 8765-4321 / 22 345 6789', '56987654321'],
  ['Depto 12: +56 (9) 8765.4321 (marido)', '56987654321'],
  ['22345678 / 79', null],
  ['223456789', null],
  ['98765432', null],
  ['1234567890123456', null],
  ['sin teléfono', null],
  [null, null],
])('the chat number of %p is %p', (phone, number) => {
  expect(toWhatsAppNumber(phone)).toBe(number);
});

test('a chat link carries the message, and without a number there is none', () => {
  expect(buildWhatsAppUrl('987654321')).toMatch(/\/56987654321$/);
  expect(buildWhatsAppUrl('987654321', 'Tu café\nestá listo')).toMatch(
    /\/56987654321\?text=Tu%20caf%C3%A9%0Aest%C3%A1%20listo$/,
  );
  expect(buildWhatsAppUrl('123', 'Hola')).toBeNull();
});
