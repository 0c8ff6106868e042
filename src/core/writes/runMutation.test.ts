/*
 * Checks that a write stays in the mutation cache while it runs, and leaves it some minutes after
 * its answer.
 */
import { queryClient } from '@/core/cache/queryClient';
import { runMutation } from './runMutation';

it('keeps a write while it runs, and no longer than people look at what became of it', async () => {
  jest.useFakeTimers();
  let answer = (_text: string) => {};
  const wait = () => new Promise<string>((resolve) => (answer = resolve));
  const writing = runMutation({ mutationFn: wait }, undefined);
  // Longer than the five minutes for which the library by default keeps a finished mutation.
  await jest.advanceTimersByTimeAsync(6 * 60_000);
  expect(queryClient.isMutating()).toBe(1);
  answer('saved');
  expect(await writing).toBe('saved');
  await jest.advanceTimersByTimeAsync(6 * 60_000);
  expect(queryClient.getMutationCache().getAll()).toEqual([]);
});
