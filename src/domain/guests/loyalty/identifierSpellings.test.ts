/*
 * Checks that spellingsOf puts the usual form of a phone, RUT or e-mail first, and returns text
 * that it doesn't recognise unchanged.
 */
import { spellingsOf } from './identifierSpellings';

// Without its dash, 96543210-7 has nine digits and begins with 9 like a mobile; the single digit
// after the dash makes it a RUT.
it.each([
  ['9 8765 4321', '+56987654321'],
  ['987654321', '+56987654321'],
  ['+56 9 8765 4321', '+56987654321'],
  ['9-8765-4321', '+56987654321'],
  ['56987654321', '+56987654321'],
  ['12345678-5', '12.345.678-5'],
  ['12.345.678-5', '12.345.678-5'],
  ['7654321k', '7.654.321-K'],
  ['96543210-7', '96.543.210-7'],
  [' Paula.Tapia@Correo.test ', 'paula.tapia@correo.test'],
  ['+1 415 555 0100', '+1 415 555 0100'],
  ['socio 12', 'socio 12'],
])('%s is usually written %s', (typed, usual) => {
  expect(spellingsOf(typed)[0]).toBe(usual);
});

it('finds a phone in each way in which guests leave it in the web store', () => {
  const known = ['+569 8765 4321', '56987654321', '+56 9 8765 4321', '9 8765 4321', '987654321'];
  expect(spellingsOf('+56987654321')).toEqual(expect.arrayContaining(known));
});
