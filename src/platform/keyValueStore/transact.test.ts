/*
 * Checks with a fake `indexedDB` what `connect` does while its open request stays unanswered, and
 * after a late answer.
 */
import { connect, SilentDatabase } from './transact';

it('waits for a silent database once, and takes it as soon as it answers', async () => {
  jest.useFakeTimers();
  const request = { result: { name: 'kova' }, onsuccess: () => {} };
  const open = jest.fn(() => request);
  Object.assign(globalThis, { indexedDB: { open } });
  const first = expect(connect()).rejects.toThrow(SilentDatabase);
  await jest.advanceTimersByTimeAsync(10_000);
  await first;
  // Rejects without the clock moving on: the promise that timed out is still the connection.
  await expect(connect()).rejects.toThrow(SilentDatabase);
  request.onsuccess();
  await Promise.resolve();
  expect(await connect()).toBe(request.result);
  expect(open).toHaveBeenCalledTimes(1);
});
