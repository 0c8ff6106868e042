import { readWeight } from './readWeight';

test.each([
  ['0,5', 0.5],
  ['.350', 0.35],
  ['1000', 1000],
  ['1000,001', null],
  ['1,5,3', null],
  ['1e2', null],
  ['0,0005', 0.0005],
  ['0,0004', null],
  ['0', null],
  ['', null],
])('"%s" weighs %s', (text, weight) => {
  expect(readWeight(text)).toBe(weight);
});
