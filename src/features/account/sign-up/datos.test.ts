/*
 * Checks which details let the first step pass, mostly by spoiling one field of a complete person.
 */
import { paso1Completo } from './datos';

/**
 * Passes as it stands: blanks around the e-mail, signs in the phone and blanks inside the password
 * do no harm.
 */
const PERSON = {
  firstName: 'Paz',
  lastName: 'Oyarzún',
  phone: '+56 9 8765-4321',
  email: ' Paz@correo.test ',
  password: 'con un blanco',
};

test.each([
  ['everything', {}, true],
  ['a blank surname', { lastName: ' ' }, false],
  ['a phone of 8 digits', { phone: '(2) 2345-678' }, true],
  ['a phone of 7 digits', { phone: '+2345 678' }, false],
  ['an e-mail without a point after the "@"', { email: 'paz.o@correo' }, false],
  ['a password of 7 characters', { password: 'Corta12' }, false],
])('the first step with %s', (_, change, isComplete) => {
  expect(paso1Completo({ ...PERSON, ...change })).toBe(isComplete);
});
