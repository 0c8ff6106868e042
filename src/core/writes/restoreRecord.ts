import { queryClient } from '@/core/cache/queryClient';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { lastDeletion } from './deleteRecord';
import { keepLooking } from './lookLater';
import { sendAgainIfInDoubt } from './sendAgainIfInDoubt';

/** By what the looks at a restored record are known. */
export const restoredLook = (path: string) => `restored ${path}`;

/**
 * Brings a deleted record back. One that isn't deleted counts as restored: an earlier answer may have been
 * lost, and the notice that offers this is gone after one press.
 */
export async function restoreRecord(path: string, send: () => Promise<unknown>): Promise<void> {
  await bringBack(send);
  const deletion = lastDeletion(path);
  if (!deletion || Date.now() > deletion.mayArriveUntil) return;
  // A slow service may delete it once more, and nobody would know why it is gone.
  keepLooking(restoredLook(path), async () => {
    const isBack = lastDeletion(path) === deletion && (await bringBack(send));
    if (isBack) void queryClient.invalidateQueries();
  });
}

/** Answers false where the service tells that it wasn't deleted. */
const bringBack = (send: () => Promise<unknown>) =>
  sendAgainIfInDoubt(send).then(
    () => true,
    (error) => {
      if (extractErrorCode(error)?.endsWith('_NOT_DELETED')) return false;
      throw error;
    },
  );
