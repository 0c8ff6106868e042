/*
 * Pins how a percentage change reads and where the points of a line chart land.
 */
import { formatDeltaPct } from './formatDeltaPct';
import { lineGeometry } from './lineGeometry';

test.each([
  [12.34, '12,3%'],
  [-5, '5%'],
  [7.25, '7,3%'],
  ['-3.04', '3%'],
  ['0.0', '0%'],
  [2480.5, '2480,5%'],
  ['abc', 'abc'],
])('a change of %p reads %p', (delta, text) => {
  expect(formatDeltaPct(delta)).toBe(text);
});

test('a series fills its box from edge to edge', () => {
  // Between the margins y runs from 34 for the least value to 2 for the greatest, so the middle
  // value lies at 18.
  expect(lineGeometry([1, 3, 2], 100, 36, 2)).toEqual({
    line: '0.0,34.0 50.0,2.0 100.0,18.0',
    area: '0,36 0.0,34.0 50.0,2.0 100.0,18.0 100,36',
    last: { x: 100, y: 18 },
    min: 1,
    max: 3,
  });
  expect(lineGeometry([5, 5], 100, 36).line).toBe('0.0,18.0 100.0,18.0');
  expect(lineGeometry([5], 100, 36).last).toEqual({ x: 0, y: 18 });
});
