import { mayPassLater } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { markPrintJobSent } from './printJobsApi';

/**
 * - `ours`: only this device prints it.
 * - `taken`: another one has it, or people have seen to it.
 * - `unanswered`: nobody knows who has it.
 * - `refused`: whoever is signed in may not claim it, so the service holds it for nobody.
 */
export type Claim = 'ours' | 'taken' | 'unanswered' | 'refused';

/** Whoever prints what is queued claims it first, under the branch that the job belongs to. */
export async function claimJob(jobId: string, branchId: string | null): Promise<Claim> {
  try {
    await markPrintJobSent(jobId, { branchId });
    return 'ours';
  } catch (error) {
    return whatIsMeantBy(error);
  }
}

function whatIsMeantBy(error: unknown): Claim {
  const status = httpStatusOf(error);
  if (status === 401 || status === 403) return 'refused';
  return mayPassLater(error) ? 'unanswered' : 'taken';
}
