import { apiClient, BRANCH_HEADER } from '@/core/api/apiClient';
import type { RequestOptions } from '@/core/api/httpClient';
import { queryClient } from '@/core/cache/queryClient';
import { steadyNow } from '@/core/dates/deviceClock';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { mayArriveLate } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { sendAgainIfInDoubt } from './inDoubt';
import { keepLooking, STRAGGLER_MS } from './lookLater';

/** The last one of a record, and what it has left on its way. */
type Deletion = { branchId: string | null; mayArriveUntil: number };

const deletions = new Map<string, Deletion>();

/** A record that is gone counts as deleted: an earlier answer may have been lost. */
export async function deleteRecord(path: string) {
  const { activeBranchId: branchId } = useCurrentUserStore.getState();
  const deletion: Deletion = { branchId, mayArriveUntil: 0 };
  deletions.set(path, deletion);
  const send = () =>
    apiClient.delete(path).catch((error) => {
      if (mayArriveLate(error)) deletion.mayArriveUntil = steadyNow() + STRAGGLER_MS;
      throw error;
    });
  try {
    await sendAgainIfInDoubt(send);
  } catch (error) {
    if (httpStatusOf(error) !== 404) throw error;
  }
}

/** By what the looks at a restored record are known. */
export const restoredLook = (path: string) => `restored ${path}`;

/**
 * Brings a deleted record back. One that isn't deleted counts as restored: an earlier answer may have been
 * lost, or a colleague was first. `sendTo` gets what leads to the branch in which it was deleted: people may work in
 * another one by now.
 */
export async function restoreRecord(
  path: string,
  sendTo: (branch: RequestOptions) => Promise<unknown>,
): Promise<void> {
  const deletion = deletions.get(path);
  const branchId = deletion?.branchId;
  const send = () => sendTo(branchId ? { headers: { [BRANCH_HEADER]: branchId } } : {});
  await bringBack(send);
  if (!deletion || steadyNow() > deletion.mayArriveUntil) return;
  // A slow service may delete it once more, and nobody would know why it is gone.
  keepLooking(restoredLook(path), async () => {
    const isBack = deletions.get(path) === deletion && (await bringBack(send));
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
