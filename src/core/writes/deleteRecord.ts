import { apiClient } from '@/core/api/apiClient';
import type { RequestOptions } from '@/core/api/httpClient';
import { steadyNow } from '@/core/dates/deviceClock';
import { mayArriveLate } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { sendAgainIfInDoubt } from './inDoubt';
import { STRAGGLER_MS } from './lookLater';

/** The last one of a record, and what it has left on its way. */
type Deletion = { branchId: string | null; mayArriveUntil: number };

const deletions = new Map<string, Deletion>();

export const lastDeletion = (path: string) => deletions.get(path);

/** A record that is gone counts as deleted: an earlier answer may have been lost. */
export async function deleteRecord(path: string, options?: RequestOptions) {
  const { activeBranchId: branchId } = useCurrentUserStore.getState();
  const deletion: Deletion = { branchId, mayArriveUntil: 0 };
  deletions.set(path, deletion);
  const send = () =>
    apiClient.delete(path, options).catch((error) => {
      if (mayArriveLate(error)) deletion.mayArriveUntil = steadyNow() + STRAGGLER_MS;
      throw error;
    });
  try {
    await sendAgainIfInDoubt(send);
  } catch (error) {
    if (httpStatusOf(error) !== 404) throw error;
  }
}
