import { isTimeout } from '@/core/api/timeLimit';
import { steadyNow } from '@/core/dates/deviceClock';
import { isUncertain } from '@/core/errors/errorMessage';
import { leaveOpen, mayBeDone } from '@/core/errors/failedWrite';
import { EarlierWriteError, NotSentError, StillOpenError } from '@/core/errors/NotSentError';
import { stillOnItsWay } from '@/core/errors/unseenFailure';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { isWorthAsking } from './inDoubt';
import {
  answerInTime,
  isUnderWay,
  PATIENCE,
  type Patience,
  refusalOf,
  startSending,
} from './sending';
import { forgetOutcome, tellLateAnswer, tellOnceBack } from './tellOutcome';
import {
  type Attempt,
  forget,
  isRefused,
  isRepeatable,
  READ_WITHIN_MS,
  type Unanswered,
  unanswered,
} from './unanswered';

export type OnceSent<Answer, Before> = Attempt & {
  /** What it adds to. While nobody knows what became of one write to it, no other is sent. */
  target: string;
  /** What is there before, by which it can be told afterwards whether the write was done. */
  look: () => Promise<Before>;
  /**
   * What the write has left behind, or null when it was not done. `isSame` is false when another attempt
   * asks, which would be done beside it.
   */
  find: (before: Before, failure: unknown, isSame: boolean) => Promise<Answer | null>;
  send: (patience: Patience) => Promise<Answer>;
  /**
   * The server knows the write by an id and answers for it again: `find` only has to tell whether something
   * like it is there, which may be a colleague's.
   */
  isKnownById?: boolean;
  /**
   * Brings up to date what an earlier attempt left behind, which may have had other values. Null where that one
   * stays as it is, and this one is sent, too.
   */
  goOn?: (left: Answer) => Promise<Answer | null>;
};

/** Later on, the same again is another one: tomorrow's order, the next box for the other branch. */
const SAME_WITHIN_MS = 15 * 60_000;

/** Sends what the server would do twice, and never again because its answer was lost or is late. */
export async function sendAndLook<Answer, Before>(
  write: OnceSent<Answer, Before>,
): Promise<Answer> {
  const { target } = write;
  forgetOutcome(target);
  const begun = await inTurn(target, () => begin(write));
  if ('left' in begun) return begun.left;
  const answer = await answerInTime(begun.sending).catch((error) => answerOf(begun, target, error));
  forget(target, begun);
  return answer;
}

/** The answer to a write that has failed for the people who wait for it, or what they hear instead. */
async function answerOf<Answer>(
  begun: Unanswered<Answer>,
  target: string,
  error: unknown,
): Promise<Answer> {
  function refuse(refusal: unknown): never {
    forget(target, begun);
    throw refusal;
  }
  if (isRefused(begun, error)) refuse(error);
  const found = await lookFor(begun, error);
  if (found.is === 'done') return found.answer;
  // The answer may have come meanwhile. Without one, nobody asks the service about it a second time.
  const { outcome } = begun.sending;
  if (!outcome) {
    void tellLateAnswer(target, begun);
    throw stillOnItsWay(error);
  }
  if ('answer' in outcome) return outcome.answer;
  const { refusal } = outcome;
  const mayBeRepetition =
    !isRefused(begun, refusal) && found.is === 'unseen' && mayBeDone(found.why);
  if (!mayBeDone(refusal) && !mayBeRepetition) refuse(refusal);
  if (found.is === 'missing') throw error;
  tellOnceBack(target, begun);
  throw leaveOpen(mayBeDone(error) ? error : found.why);
}

type Found<Answer> =
  | { is: 'done'; answer: Answer }
  | { is: 'missing' }
  /** Nobody could look. */
  | { is: 'unseen'; why: unknown };

async function lookFor<Answer>(
  { find }: Unanswered<Answer>,
  failure: unknown,
): Promise<Found<Answer>> {
  if (!(await isWorthAsking(failure))) return { is: 'unseen', why: failure };
  try {
    const answer = await find(true);
    return answer === null ? { is: 'missing' } : { is: 'done', answer };
  } catch (why) {
    return { is: 'unseen', why };
  }
}

/** Those that are about to be sent. Two who look at the same moment would both find nothing. */
const beginnings = new Map<string, Promise<unknown>>();

async function inTurn<Begun>(target: string, begin: () => Promise<Begun>): Promise<Begun> {
  for (let ahead = beginnings.get(target); ahead; ahead = beginnings.get(target)) {
    await ahead.catch((error: unknown) => {
      // People would wait for as long again, or have not read yet what became of the one before.
      if (isTimeout(error) || error instanceof NotSentError) throw error;
    });
  }
  const own = begin().finally(() => beginnings.delete(target));
  beginnings.set(target, own);
  return own;
}

/** Answers what an earlier attempt has left, or the request that has left now. */
async function begin<Answer, Before>(
  write: OnceSent<Answer, Before>,
): Promise<{ left: Answer } | Unanswered<Answer>> {
  const { target, attempt, isKnownById, isEcho, goOn } = write;
  const earlier = unheardOf(write);
  const isSame = isSameAttempt(earlier, attempt);
  const left = earlier
    ? await leftBy(earlier, isSame).catch((error) => {
        if (isSame) throw leaveOpen(error);
        throw mayBeDone(error) && !isUncertain(error) ? new StillOpenError(BEFORE_IS_OPEN) : error;
      })
    : null;
  const done = left as Answer | null;
  const answer = done !== null && isSame && goOn ? await goOn(done) : done;
  unanswered.delete(target);
  if (answer !== null) {
    if (isSame) return { left: answer };
    throw new EarlierWriteError(earlier?.doneText);
  }

  const before = await write.look();
  const send = () => startSending(write.send(PATIENCE));
  const sending = send();
  const sent: Unanswered<Answer> = {
    ...write,
    sending,
    sentAt: steadyNow(),
    branchId: write.branchId ?? useCurrentUserStore.getState().activeBranchId,
    async find(isSame) {
      const failure = refusalOf(sending);
      const like = await write.find(before, failure, isSame);
      const isUnsure = like !== null && isSame && isKnownById && mayBeDone(failure);
      if (!isUnsure) return like;
      return answerInTime(send()).catch((refusal) => {
        if (mayBeDone(refusal)) throw refusal;
        if (isEcho?.(refusal)) return like;
        // What is like it is a colleague's, and this one was never done.
        forget(target, sent);
        return null;
      });
    },
  };
  // From here on, whoever has left the screen and comes back waits for this one.
  unanswered.set(target, sent);
  return sent;
}

function isSameAttempt(earlier: Unanswered | undefined, attempt: string | undefined) {
  if (attempt === undefined || earlier?.attempt !== attempt) return false;
  const age = Math.abs(steadyNow() - (earlier.sentAt ?? 0));
  const mayWantAnother = isRepeatable(earlier) || earlier.toldAt !== undefined;
  return age < SAME_WITHIN_MS || !mayWantAnother;
}

/** The write before, unless people know what became of it. */
function unheardOf({ target, attempt }: Pick<OnceSent<unknown, unknown>, 'target' | 'attempt'>) {
  const earlier = unanswered.get(target);
  if (!earlier?.toldAt) return earlier;
  const isAnother = earlier.attempt !== undefined && !isSameAttempt(earlier, attempt);
  if (!isAnother && !isRepeatable(earlier)) return earlier;
  unanswered.delete(target);
  // The same again is a second one, or pressed before anybody has read of the first. Only people can tell.
  const isRead = steadyNow() - earlier.toldAt > READ_WITHIN_MS;
  if (!isAnother || !isRead) throw new EarlierWriteError(earlier.doneText);
}

/** What an earlier attempt has left behind, for which people wait once more. Null when it was not done. */
async function leftBy(earlier: Unanswered, isSame: boolean): Promise<unknown> {
  const { sending, find } = earlier;
  try {
    return await answerInTime(sending);
  } catch (error) {
    if (isRefused(earlier, error)) return null;
    if (!isUnderWay(sending)) return find(isSame);
    const left = (await isWorthAsking(error)) ? await find(isSame) : null;
    if (left === null) throw stillOnItsWay(error);
    return left;
  }
}

const BEFORE_IS_OPEN =
  'Lo que enviaste antes quedó sin respuesta, y puede que ya esté registrado. Esto no se envió: esperá a que el sistema responda y tocá de nuevo.';
