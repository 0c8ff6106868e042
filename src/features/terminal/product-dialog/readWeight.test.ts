import { readWeight } from './readWeight';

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
