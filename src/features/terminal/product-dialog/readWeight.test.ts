/*
 * Checks the limits of a typed weight, both of which can still be sold, and the message for
 * exceeding the upper one.
 */
import { readWeight, tooHeavy } from './readWeight';

// A lone point is not a number, and an empty text counts as 0: both give null.
test.each([
  ['0.5', 0.5],
  ['1.', 1],
  ['1000', 1000],
  ['1000.001', null],
  ['0.0005', 0.0005],
  ['0.0004', null],
  ['.', null],
  ['', null],
])('"%s" weighs %s', (typed, weight) => {
  expect(readWeight(typed)).toBe(weight);
});

test.each([
  ['1200', 'kg', 'La cantidad máxima es 1.000 kg.'],
  ['1000', 'kg', undefined],
  ['', 'kg', undefined],
])('"%s" %s is too much: %s', (typed, unit, reason) => {
  expect(tooHeavy(typed, unit)).toBe(reason);
});
