/*
 * Pins the arithmetic behind the charts with small inputs that can be checked by hand. The helper
 * data() makes labelled entries without colours from plain numbers.
 */
import { barRows, donutSegments, heatmapPeak, liveliestStart } from './chartMath';

const data = (...values: number[]) =>
  values.map((value, index) => ({ label: `Serie ${index + 1}`, value }));

// Two zeros still get the shortest bar of 2. For -300 and 100 the longest is 300, so the lengths
// are 100 and 33.3.
it.each([
  [
    [0, 0],
    [2, 2],
  ],
  [
    [0.5, 0.25],
    [50, 25],
  ],
  [
    [-300, 100],
    [100, 33.3],
  ],
])('bars of %p are %p %% long', (values, lengths) => {
  const rows = barRows(data(...values), '#000000');
  expect(rows.map(({ pct }) => Math.round(pct * 10) / 10)).toEqual(lengths);
  expect(rows.map(({ leader }) => leader)).toEqual([true, false]);
});

// Three equal parts have arcs of 100, less the gap of 10, yet start 100 apart. A single part has
// no gap, and a negative one adds nothing to the total.
it.each([
  // [values, parts in per cent, arcs of a circle of 300 with gaps of 10, their starts, total]
  [[7], [100], [300], [0], 7],
  [[1, 1, 1], [33.3, 33.3, 33.3], [90, 90, 90], [0, 100, 200], 3],
  [[5, -5], [100, 0], [290, 0], [0, 300], 5],
  [[0, 0], [0, 0], [0, 0], [0, 0], 0],
])('a ring of %p', (values, parts, arcs, starts, sum) => {
  const { segments, total } = donutSegments(data(...values), '#000000', 300, 10);
  expect(segments.map(({ pct }) => pct)).toEqual(parts);
  expect(segments.map(({ len }) => Math.round(len))).toEqual(arcs);
  expect(segments.map(({ offset }) => Math.round(offset))).toEqual(starts);
  expect(total).toBe(sum);
});

it('the busiest hour is the first of those that are alike, or none', () => {
  const slots = (...values: number[]) => values.map((value, hour) => ({ dow: 1, hour, value }));
  expect(heatmapPeak(slots(3, 5, 5))?.hour).toBe(1);
  expect(heatmapPeak(slots(0, 0))).toBeUndefined();
});

// From 12 on, eleven hours reach 22 and leave out the sale at midnight. The latest possible start
// is 24 - 11 = 13.
it.each([
  // [hours with sales, the first of eleven that are shown]
  [[12, 13, 14, 20, 21, 0], 12],
  [[8, 9, 17], 8],
  [[21, 22, 23], 13],
  [[], 0],
])('the map of sales at %p opens at %p', (hours, start) => {
  const slots = hours.map((hour) => ({ dow: 5, hour, value: 1 }));
  expect(liveliestStart(slots, 11)).toBe(start);
});
