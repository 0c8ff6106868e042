/*
 * Counts the looks of `lookLater` where an earlier attempt may still arrive: two, or one when a
 * sign-out falls into the first.
 */
import { runClearUserHooks } from '@/core/session/clearUserHooks';
import { lookLater } from './lookLater';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

it.each([
  ['once more for what may come late', false, 2],
  ['no more when somebody has signed out meanwhile', true, 1],
])('looks %s', async (_case, signsOut, looks) => {
  const look = jest.fn(async () => {
    if (signsOut) runClearUserHooks();
    return null;
  });
  void lookLater('till', look, { restMs: 1000, hasStraggler: true });
  // 1 s of rest and 60 s for the straggler: both looks fall within these 120 s.
  await jest.advanceTimersByTimeAsync(120_000);
  expect(look).toHaveBeenCalledTimes(looks);
});
