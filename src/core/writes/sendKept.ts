import { number, type Struct, string, type, unknown } from 'superstruct';
import { createDeviceNotes } from '../device/deviceNotes';
import { maybe, readStored } from '../device/storedShapes';
import type { Patience } from './sending';
import { hasUnheard, recallSent, StillOpenError, sendOnce, type Write } from './sendOnce';

/** Writes without an answer, by what they add to. */
const { useNotes, note, noteFirst } = createDeviceNotes({
  name: 'kova-unheard-writes',
  field: 'byTarget',
  value: type({
    attempt: maybe(string()),
    doneText: maybe(string()),
    content: maybe(string()),
    before: unknown(),
    sentAt: maybe(number()),
  }),
});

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
  /** Whether only people can tell if that is theirs. The device then keeps the write until `forgetKept`. */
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
  const known = useNotes.getState().byTarget[target];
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
  let isAsked = false;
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
    isAsked = isUnsure?.(answer) ?? false;
    return answer;
  } finally {
    if (!hasUnheard(target) && !isAsked) note(target, null);
  }
}

/** Once people have told what it was. */
export const forgetKept = (target: string) => note(target, null);
