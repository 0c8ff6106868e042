/*
 * Starts a fresh copy of the seen-signal store on each stored text, then counts the writes that
 * one acknowledgement causes. No write means that the record was restored; one means that it was
 * dropped.
 */
import { keyValueStore } from '@/platform/keyValueStore';

jest.mock('@/platform/keyValueStore', () => ({
  keyValueStore: { getItem: jest.fn(), setItem: jest.fn(async () => undefined) },
}));

const SEEN = '{"rurezo":{"online-pending":{"seenCount":3,"firstUnseenAt":null}}}';

test.each([
  ['what was seen stays seen', SEEN, 0],
  ['a record of another shape counts as none', '{"rurezo":{"online-pending":3}}', 1],
  ['a text that is no record counts as none', '{"rurezo', 1],
])('after a start, %s', async (_, stored, writes) => {
  jest.mocked(keyValueStore.getItem).mockResolvedValue(stored);
  jest.mocked(keyValueStore.setItem).mockClear();
  let started: typeof import('./seenSignals') | undefined;
  jest.isolateModules(() => {
    started = require('./seenSignals');
  });
  // The import has already begun hydrating, so this lets the read finish before anything is
  // acknowledged.
  await new Promise(process.nextTick);
  started?.acknowledgeScope('rurezo', { 'online-pending': 3 });
  expect(keyValueStore.setItem).toHaveBeenCalledTimes(writes);
});
