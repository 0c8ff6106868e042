/*
 * Checks that a write in doubt keeps to the branch in which it began, even when people change
 * branch while it is under way. Three ways of writing get the same failing `send` and a `read`
 * that finds nothing, and both note the active branch when they are called.
 */
import { ApiError } from '@/core/api/apiError';
import { changeBranch } from '@/core/session/changeBranch';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { sendAgainIfInDoubt } from './inDoubt';
import { sendOnce } from './sendOnce';
import { takeStep } from './takeStep';

const branchNow = () => useCurrentUserStore.getState().activeBranchId;

type Write = (send: () => Promise<never>, read: () => Promise<null>) => Promise<unknown>;

it.each<[string, Write]>([
  ['sent again', (send) => sendAgainIfInDoubt(send)],
  ['looked for', (send, read) => takeStep({ send, read })],
  ['looked for in a list', (send, read) => sendOnce({ target: '', look: read, find: read, send })],
])('a write whose answer is lost is %s in the branch where people pressed', async (_how, write) => {
  const asked: unknown[] = [];
  const ask = async () => {
    asked.push(branchNow());
    // The wait keeps the first request open while `changeBranch` is called, so that the change
    // falls into the middle of the write.
    await new Promise((answer) => setTimeout(answer, 5));
    return null;
  };
  const stumble = async () => {
    await ask();
    throw new ApiError(500);
  };
  useCurrentUserStore.setState({ activeBranchId: 'center' });
  const writing = write(stumble, ask);
  const changing = changeBranch('beach');
  await expect(writing).rejects.toThrow(ApiError);
  await changing;
  // A single request would pass the next check without anything having followed the failure.
  expect(asked.length).toBeGreaterThan(1);
  expect(new Set(asked)).toEqual(new Set(['center']));
  expect(branchNow()).toBe('beach');
});
