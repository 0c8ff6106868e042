/*
 * Checks the sheet's sizes and thresholds as plain functions, without rendering anything. Most
 * tables hold pairs on either side of a limit, so that a shifted constant or a changed comparison
 * shows up.
 */
import {
  closesOnRelease,
  formBodyMaxHeight,
  keyboardHold,
  sheetGeometry,
  shouldExpandSheet,
} from './sheetGeometry';

/**
 * The top line is 24 + 10 = 34, which leaves a panel of 800 - 34 = 766.
 */
const box = {
  windowWidth: 390,
  windowHeight: 800,
  topInset: 24,
  contentHeight: 300,
  isFull: false,
};

test.each([
  ['is as tall as its content', {}, { baseHeight: 300, panelH: 766, width: 390 }],
  ['keeps 28 % of the window', { contentHeight: 100 }, { baseHeight: 224 }],
  ['ends below the status bar', { contentHeight: 2000 }, { baseHeight: 766, topLine: 34 }],
  ['takes the full height', { isFull: true }, { baseHeight: 766 }],
  ['fills a narrow window', { windowWidth: 767 }, { width: 767 }],
  ['stands narrow in a wide window', { windowWidth: 768 }, { width: 560 }],
])('a sheet %s', (_, change, expected) => {
  expect(sheetGeometry({ ...box, ...change })).toMatchObject(expected);
});

// Each result is the next call's `held`: the shorter list of 240 keeps 500 until the keyboard's
// height is 0.
test('a sheet keeps its height while the user types, and settles afterwards', () => {
  const tall = keyboardHold(0, 500, 300);
  const filtered = keyboardHold(tall, 240, 300);
  expect([tall, filtered, keyboardHold(filtered, 240, 0)]).toEqual([500, 500, 0]);
});

// The slack of 4 must be exceeded, so 104 in 100 stays. An open keyboard or an unmeasured viewport
// also prevents expanding.
test.each([
  [105, 100, 0, true],
  [104, 100, 0, false],
  [500, 100, 300, false],
  [500, 0, 0, false],
  [Number.NaN, 100, 0, false],
])('content of %d in a viewport of %d with a keyboard of %d expands: %s', (...args) => {
  const [content, viewport, keyboard, expands] = args;
  expect(shouldExpandSheet(content, viewport, keyboard)).toBe(expands);
});

// The limit is 40 % of the rest height but at most 160: a rest of 300 gives 120, one of 500 gives
// 160 instead of 200. A fast downward fling closes at any distance.
test.each([
  [161, 500, 0, true],
  [160, 500, 0, false],
  [121, 300, 0, true],
  [119, 300, 0, false],
  [5, 500, 1001, true],
  [0, 500, -3000, false],
])(
  'let go %d below its rest of %d at %d px/s it closes: %s',
  (dragged, restH, velocity, closes) => {
    expect(closesOnRelease(dragged, restH, velocity)).toBe(closes);
  },
);

// Of 800, 72 % is 576. A header of 132 adds the 60 above 72; one of 288 would reach 792 and is
// capped at 688.
test.each([
  [72, 576],
  [132, 636],
  [288, 688],
])('a form under a header of %d is at most %d tall', (header, height) => {
  expect(formBodyMaxHeight(800, header)).toBe(height);
});
