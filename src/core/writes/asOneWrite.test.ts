/*
 * Holds one save open for twenty seconds of fake time: the wait may set only a few timers, counts
 * as one running mutation, and leaves the cache empty once answered.
 */
import { queryClient } from '@/core/cache/queryClient';
import { asOneWrite } from './asOneWrite';

afterEach(() => jest.useRealTimers());

it('leaves a slow device alone while a save waits for its answer, and keeps nothing of it', async () => {
  jest.useFakeTimers();
  const timers = jest.spyOn(globalThis, 'setTimeout');
  // Replaced by the promise's own resolver, so that the test decides when the save ends.
  let answer = (_text: string) => {};
  const saving = asOneWrite(() => new Promise<string>((resolve) => (answer = resolve)));
  await jest.advanceTimersByTimeAsync(20_000);
  expect(timers.mock.calls.length).toBeLessThan(5);
  expect(queryClient.isMutating()).toBe(1);
  answer('saved');
  expect(await saving).toBe('saved');
  expect(queryClient.getMutationCache().getAll()).toEqual([]);
});
