import { isServiceReachable, REACHABLE_SOON_MS } from '@/core/api/isServiceReachable';
import { isTimeout } from '@/core/api/timeLimit';

/** Several steps of one write ask about the same failure, and people wait for each. */
const asked = new WeakMap<Error, Promise<boolean>>();

/**
 * Whether the service may tell what became of a failed write. While it is silent, each further request
 * would keep people waiting for as long as the write has.
 */
export async function isWorthAsking(failure: unknown): Promise<boolean> {
  if (!isTimeout(failure)) return true;
  const answer = asked.get(failure) ?? isServiceReachable(REACHABLE_SOON_MS);
  asked.set(failure, answer);
  return answer;
}
