/*
 * Runs the gate on fake timers, with a mocked handler whose calls show which codes were let
 * through.
 */
import { createCodeGate } from './codeGate';

const handle = jest.fn<Promise<void>, [string]>();
const codes = () => handle.mock.calls.map(([code]) => code);

beforeEach(() => {
  jest.useFakeTimers();
  handle.mockReset().mockResolvedValue(undefined);
});

test('a code held before the camera comes through every 1.5 s, counted from its acceptance', async () => {
  const pass = createCodeGate();
  for (let elapsed = 0; elapsed <= 3000; elapsed += 100) {
    await pass('780', handle);
    jest.advanceTimersByTime(100);
    // Nobody has to scan another one first when the device's clock is set back.
    jest.setSystemTime(Date.now() - 60_000);
  }
  // Let through at 0, 1500 and 3000 ms; a gap of exactly 1500 is enough. Counted from when it was
  // last seen, 100 ms before, only the first would pass.
  expect(codes()).toEqual(['780', '780', '780']);
});

test('one code at a time: what is seen meanwhile is dropped, and a failure frees the way', async () => {
  const pass = createCodeGate();
  let fail: (reason: Error) => void = () => undefined;
  // Stays pending until `fail` is called, which keeps the gate busy while "b" is tried.
  handle.mockReturnValueOnce(
    new Promise((_, reject) => {
      fail = reject;
    }),
  );
  const first = pass('a', handle);
  expect(await pass('b', handle, 'typed')).toBe(false);
  fail(new Error('offline'));
  await expect(first).rejects.toThrow('offline');
  await pass('b', handle);
  expect(codes()).toEqual(['a', 'b']);
});

test('whoever types a code again wants another one, unless a slow device answers one press twice', async () => {
  const pass = createCodeGate();
  for (const pause of [0, 100, 1000]) {
    jest.advanceTimersByTime(pause);
    await pass('780', handle, 'typed');
  }
  // The presses come at 0, 100 and 1100 ms. The second is within 400 ms of the first and is
  // dropped.
  expect(codes()).toEqual(['780', '780']);
});
