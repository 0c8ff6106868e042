import { number, type Struct, string, type, unknown } from 'superstruct';
import { EarlierWriteError, StillOpenError } from '@/core/errors/NotSentError';
import { createDeviceNotes } from '../device/deviceNotes';
import { maybe, readStored } from '../device/storedShapes';
import type { Patience } from './sending';
import { hasUnheard, recallSent, sendOnce, type Write } from './sendOnce';
import { READ_WITHIN_MS } from './unanswered';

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

type KeptWrite<Answer, Before, Schema> = Omit<Write<Answer, Before>, 'send'> & {
  target: string;
  attempt?: string;
  /** What `look` answers, as the device keeps it. After a restart, `find` knows of nothing else. */
  kept: Struct<Before, Schema>;
  /** What it asks for, if the server knows it by its attempt. The same again then gets the same one. */
  content?: string;
  /** Whether only people can tell if that is theirs. The device then keeps the write until `forgetOnceRead`. */
  isUnsure?: (answer: Answer) => boolean;
  send: (patience: Patience, attempt: string | undefined) => Promise<Answer>;
};

/** `sendOnce` for money and goods: the device knows of it before its request leaves. */
export async function sendKept<Answer, Before, Schema>({
  kept,
  content,
  isUnsure,
  ...write
}: KeptWrite<Answer, Before, Schema>): Promise<Answer> {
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
    recallSent({ ...write, attempt: known.attempt, doneText: known.doneText, find }, before);
  }
  try {
    const answer = await sendOnce({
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
