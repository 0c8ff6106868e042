import { httpStatusOf, isUnanswered } from '@/core/errors/httpStatus';
import { isWorthAsking } from './isWorthAsking';

/*
 * What to build a write with, by what a second sending would do when the first answer was lost:
 *
 * a record with fields and nothing else        `recordWrites`
 * the same again (a change, a deletion)        `sendAgainIfUnanswered`, `deleteRecord`,
 *                                              `restoreRecord`
 * a refusal (a step that can be taken once)    `doneDespiteError`
 * one more (money, a print job, a record)      `sendOnce`, `createOnce`, `addOnce`
 * one more, and nothing can tell               `readAgainIfUnanswered`
 *
 * After a lost answer, what shows the record is read again: with `refreshIfUnanswered`, or with
 * `waitForReading` where people decide by it whether to press again.
 *
 * Browsers repeat a request by themselves when its line breaks. Where the service keeps both, people hear of it
 * and take one back with `tellOfDouble`.
 */

type Write<Answer, Before> = {
  /** What it adds to. While nobody knows what became of one write to it, no other is sent. */
  target: string | symbol;
  /** The same for every attempt at one write. Left out, each one is another. */
  attempt?: string | symbol;
  /** What people hear when it turns out to be done after they have gone on to another. */
  doneText?: string;
  /** What is there before, by which it can be told afterwards whether the write was done. */
  look: () => Promise<Before>;
  /**
   * What the write has left behind, or null when it was not done. `isSame` is false when another attempt
   * asks, which would be done beside it.
   */
  find: (before: Before, failure: unknown, isSame: boolean) => Promise<Answer | null>;
  send: () => Promise<Answer>;
  /**
   * The server knows the write by an id and answers for it again: `find` only has to tell whether something
   * like it is there, which may be a colleague's.
   */
  isKnownById?: boolean;
  /**
   * Whether a refusal may answer the second sending of something done: systems repeat a request by
   * themselves when its line broke.
   */
  isEcho?: (error: unknown) => boolean;
  /** Brings up to date what an earlier attempt left behind, which may have had other values. */
  goOn?: (left: Answer) => Promise<Answer>;
};

type Unanswered = Pick<Write<unknown, unknown>, 'attempt' | 'doneText'> & {
  find: (isSame: boolean) => Promise<unknown>;
};

/** Something turns out to be done that people did not know of. Their own write was not sent. */
export class EarlierWriteError extends Error {}

/** People close a sheet that failed and open it again, so this outlives it. */
const unanswered = new Map<string | symbol, Unanswered>();

/** Whether nobody knows yet what became of an attempt that was sent. */
export const isUnheard = (target: string, attempt: string | undefined) =>
  attempt !== undefined && unanswered.get(target)?.attempt === attempt;

/** A server that stumbled may have done its work before. */
export const mayBeDone = (error: unknown) =>
  isUnanswered(error) || Number(httpStatusOf(error)) >= 500;

/** Sends what the server would do twice, and never again because its answer was lost. */
export async function sendOnce<Answer, Before>(write: Write<Answer, Before>): Promise<Answer> {
  const { target, attempt, doneText, look, send, isKnownById, isEcho, goOn } = write;
  const earlier = unanswered.get(target);
  const isSame = attempt !== undefined && earlier?.attempt === attempt;
  const left = earlier ? await earlier.find(isSame) : null;
  if (earlier && left !== null) {
    const answer = isSame && goOn ? await goOn(left as Answer) : (left as Answer);
    unanswered.delete(target);
    if (isSame) return answer;
    throw new EarlierWriteError(earlier.doneText);
  }
  unanswered.delete(target);

  const before = await look();
  try {
    return await send();
  } catch (error) {
    const find = async (isSame: boolean) => {
      const like = await write.find(before, error, isSame);
      const isUnsure = like !== null && isSame && isKnownById && mayBeDone(error);
      if (!isUnsure) return like;
      return send().catch((refusal) => {
        if (mayBeDone(refusal)) throw refusal;
        if (isEcho?.(refusal)) return like;
        // What is like it is a colleague's, and this one was never done.
        unanswered.delete(target);
        return null;
      });
    };
    if (mayBeDone(error)) unanswered.set(target, { attempt, doneText, find });
    else if (!isEcho?.(error)) throw error;
    const done = (await isWorthAsking(error)) ? await find(true).catch(() => null) : null;
    if (done === null) throw error;
    unanswered.delete(target);
    return done;
  }
}
