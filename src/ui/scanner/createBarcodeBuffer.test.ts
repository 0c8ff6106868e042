/*
 * Gives the buffer keys with made-up times, so no timers are needed, and compares the codes read
 * and the answer to each key.
 */
import { createBarcodeBuffer } from './createBarcodeBuffer';

/** Types with the same pause before each key, and answers when it ends. */
function startScanner(options = {}) {
  const codes: string[] = [];
  const { handleKey } = createBarcodeBuffer({ ...options, onScan: (code) => codes.push(code) });
  const type = (keys: string[], from: number, pause = 10) =>
    keys.map((key, index) => handleKey(key, from + index * pause));
  return { codes, type };
}

// At 36 ms, just over the limit of 35, each key starts afresh, and Enter finds only "4". Shift is
// skipped and leaves the time of the last key alone.
test.each([
  ['a burst', [...'7801'], 10, ['7801']],
  ['too little', [...'780'], 10, []],
  ['a person', [...'7801234'], 36, []],
  ['a burst with other keys in it', ['Shift', 'A', 'b', 'Shift', 'C', '-'], 10, ['AbC-']],
])('%s', (_case, keys, pause, read) => {
  const { codes, type } = startScanner();
  type([...keys, 'Enter'], 5000, pause);
  expect(codes).toEqual(read);
});

// The "8" comes at 5090, so an Enter at 5180 is 90 ms late and the digits are dropped.
it('tells a code from a number that a person types as fast, but ends later', () => {
  const { codes, type } = startScanner({ hasQuickEnter: true });
  type([...'2468'], 5000, 30);
  expect(type(['Enter'], 5180)).toEqual([false]);
  type([...'12345670', 'Enter'], 9000, 30);
  expect(codes).toEqual(['12345670']);
});

it('forgets what somebody typed before the burst', () => {
  const { codes, type } = startScanner();
  type(['9'], 5000);
  type([...'7801', 'Enter'], 5050);
  expect(codes).toEqual(['7801']);
});

// The Enters come at 5040, 5540 and 6240. The second is answered true without a scan and does not
// extend the window: the third counts 1200 ms from the first.
it('takes the same code once in a second, and still keeps its Enter from pressing anything', () => {
  const { codes, type } = startScanner();
  type([...'7801', 'Enter'], 5000);
  expect(type([...'7801', 'Enter'], 5500)).toEqual([false, true, true, true, true]);
  expect(codes).toEqual(['7801']);
  type([...'7801', 'Enter'], 6200);
  expect(codes).toEqual(['7801', '7801']);
});
