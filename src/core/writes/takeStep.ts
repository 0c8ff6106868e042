import { leaveOpen, mayBeDone } from '@/core/errors/failedWrite';
import { keepBranchFor } from '@/core/session/changeBranch';
import { isWorthAsking } from './inDoubt';

type Step<Answer, Found extends object> = {
  send: () => Promise<Answer>;
  /** What the service has now that shows the step, or nothing. */
  read: (failure: unknown) => Promise<Found | null | undefined>;
  /** Whether what was read is as the step leaves it. Missing where it is enough that it is there. */
  isDone?: (found: Found) => boolean;
  /** Whether a refusal may answer the second sending of a step that was taken. Without it, each one may. */
  isEcho?: (refusal: unknown) => boolean;
};

/**
 * Takes a step that the service refuses the second time. It may be taken although it failed: its answer was lost, or
 * a broken connection made the system send it twice and the error answers the second one. What was read then takes
 * the place of the answer. The branch stays until this is settled, as another one's records would prove nothing.
 */
export const takeStep = <Answer, Found extends object = Answer & object>(
  step: Step<Answer, Found>,
): Promise<Answer | Found> => keepBranchFor(takeOrFind(step));

async function takeOrFind<Answer, Found extends object>({
  send,
  read,
  isDone = () => true,
  isEcho = () => true,
}: Step<Answer, Found>): Promise<Answer | Found> {
  try {
    return await send();
  } catch (error) {
    if (!mayBeDone(error) && !isEcho(error)) throw error;
    // While nobody can look, a refusal tells no more than silence does.
    if (!(await isWorthAsking(error))) throw leaveOpen(error);
    const found = await read(error).catch((failure: unknown) => {
      throw leaveOpen(mayBeDone(failure) && !mayBeDone(error) ? failure : error);
    });
    if (!found || !isDone(found)) throw error;
    return found;
  }
}
