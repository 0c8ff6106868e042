import { number, type Struct, string, type, unknown } from 'superstruct';
import { createDeviceNotes } from '@/core/device/deviceNotes';
import { maybe, readStored } from '@/core/device/storedShapes';
import { EarlierWriteError, NotSentError, StillOpenError } from '@/core/errors/NotSentError';
import { keepBranchFor } from '@/core/session/changeBranch';
import { type OnceSent, sendAndLook } from './sendAndLook';
import { type Patience, startSending } from './sending';
import { hasUnheard, noteFailure, READ_WITHIN_MS, unanswered } from './unanswered';

export type Write<Answer, Before> = Omit<OnceSent<Answer, Before>, 'send'> & {
  send: (patience: Patience, attempt: string | undefined) => Promise<Answer>;
  /**
   * What `look` answers, as the device keeps it. For money and goods: people close an app that is slow, and after a
   * restart `find` knows of nothing else.
   */
  kept?: Struct<Before, unknown>;
  /** What it asks for, if the server knows it by its attempt. The same again after a restart then gets the same one. */
  content?: string;
  /** Whether only people can tell if that is theirs. The device then keeps the write until `forgetOnceRead`. */
  isUnsure?: (answer: Answer) => boolean;
};

/** Sends what the server would do twice, and never again because its answer was lost or is late. */
export function sendOnce<Answer, Before>(write: Write<Answer, Before>): Promise<Answer> {
  const sending = send(write).catch((error) => {
    const open = unanswered.get(write.target);
    if (open) noteFailure(error, open, !(error instanceof NotSentError));
    throw error;
  });
  return write.branchId ? sending : keepBranchFor(sending);
}

const send = <Answer, Before>({ kept, ...write }: Write<Answer, Before>) =>
  kept
    ? sendNoted(write, kept)
    : sendAndLook({ ...write, send: (patience) => write.send(patience, write.attempt) });

/** Writes without an answer that people have read, by what they add to. */
const { useNotes, note, noteFirst } = createDeviceNotes({
  name: 'kova-unheard-writes',
  field: 'byTarget',
  value: type({
    attempt: maybe(string()),
    doneText: maybe(string()),
    content: maybe(string()),
    before: unknown(),
    sentAt: maybe(number()),
    answeredAt: maybe(number()),
  }),
});

const OPENED_AT = Date.now();

/** Whoever has missed an answer starts the app again at once, and may have to sign in. Later on, it was read. */
const BACK_WITHIN_MS = 5 * 60_000;

/** People close the app because the service is slow. By then it has done what it had begun, or never will. */
const ARRIVES_WITHIN_MS = 60_000;

const STILL_COMING =
  'Lo último que se envió quedó sin respuesta, y todavía puede llegar. Para que no quede dos veces, esperá un minuto y tocá de nuevo.';

/** The device knows of it before its request leaves, until people have read the answer. */
async function sendNoted<Answer, Before>(
  { content, isUnsure, ...write }: Write<Answer, Before>,
  kept: Struct<Before, unknown>,
): Promise<Answer> {
  const { target, doneText } = write;
  const known = unreadNote(target);
  const isKnownById = content !== undefined && known?.content === content;
  const attempt = isKnownById ? known?.attempt : write.attempt;
  const before = hasUnheard(target) || !known ? null : readStored(known.before, kept);
  if (known && before !== null) {
    const { sentAt = 0 } = known;
    const find: typeof write.find = async (...asked) => {
      const left = await write.find(...asked);
      // A clock that was set back meanwhile must not keep people waiting.
      const mayArrive = Math.abs(Date.now() - sentAt) < ARRIVES_WITHIN_MS;
      if (left === null && mayArrive && !isKnownById) throw new StillOpenError(STILL_COMING);
      return left;
    };
    recall({ ...write, attempt: known.attempt, doneText: known.doneText, find }, before);
  }
  try {
    const answer = await sendAndLook({
      ...write,
      onTold: () => note(target, null),
      async look() {
        const before = await write.look();
        await noteFirst(target, { attempt, doneText, content, before, sentAt: Date.now() });
        return before;
      },
      send: (patience) => write.send(patience, attempt),
    });
    if (!hasUnheard(target) && !isUnsure?.(answer)) forgetOnceRead(target);
    return answer;
  } catch (error) {
    if (hasUnheard(target)) throw error;
    if (error instanceof EarlierWriteError) forgetOnceRead(target);
    else note(target, null);
    throw error;
  }
}

/** It was sent before the app was closed: the next attempt asks first what became of it. */
function recall<Answer, Before>({ find, ...write }: Write<Answer, Before>, before: Before) {
  const lost = new Error('The app was closed.');
  unanswered.set(write.target, {
    ...write,
    sending: startSending(Promise.reject(lost)),
    find: (isSame) => find(before, lost, isSame),
  });
}

/** People may close the app just as the answer comes. */
export function forgetOnceRead(target: string) {
  const known = useNotes.getState().byTarget[target];
  if (!known) return;
  const answeredAt = Date.now();
  note(target, { ...known, answeredAt });
  setTimeout(() => {
    if (useNotes.getState().byTarget[target]?.answeredAt === answeredAt) note(target, null);
  }, READ_WITHIN_MS);
}

function unreadNote(target: string) {
  const known = useNotes.getState().byTarget[target];
  if (known?.answeredAt === undefined) return known;
  const sinceAnswer = OPENED_AT - known.answeredAt;
  return sinceAnswer >= 0 && sinceAnswer < BACK_WITHIN_MS ? known : undefined;
}
