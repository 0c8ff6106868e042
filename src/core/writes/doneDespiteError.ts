import { leaveOpen, mayBeDone } from '@/core/errors/failedWrite';
import { isWorthAsking } from './isWorthAsking';

/**
 * The result of a write that may be done although it failed: its answer was lost, or a broken connection
 * made the system send it twice and the error answers the second one. `find` reads whether the server
 * has what was asked for. While nobody can look, a refusal tells no more than silence does.
 */
export async function doneDespiteError<Result>(
  write: Promise<Result>,
  find: (error: unknown) => Promise<Result | null>,
): Promise<Result> {
  try {
    return await write;
  } catch (error) {
    if (!(await isWorthAsking(error))) throw leaveOpen(error);
    const result = await find(error).catch((failure: unknown) => {
      throw leaveOpen(mayBeDone(failure) && !mayBeDone(error) ? failure : error);
    });
    if (result === null) throw error;
    return result;
  }
}
