import { number, type Struct, string, type, unknown } from 'superstruct';
import { createDeviceNotes } from '../device/deviceNotes';
import { maybe, readStored } from '../device/storedShapes';
import { NotSentError } from '../errors/NotSentError';
import { hasUnheard, recallSent, sendOnce, type Write } from './sendOnce';

/** Writes without an answer, by what they add to. */
const { useNotes, note, noteFirst } = createDeviceNotes({
  name: 'kova-unheard-writes',
  field: 'byTarget',
  value: type({
    attempt: string(),
    doneText: maybe(string()),
    before: unknown(),
    sentAt: maybe(number()),
  }),
});

/** People close the app because the service is slow. By then it has done what it had begun, or never will. */
const ARRIVES_WITHIN_MS = 60_000;
const WAIT =
  'La app se cerró antes de la respuesta, y lo que se envió todavía puede llegar. No cobres de nuevo: esperá un minuto y tocá otra vez.';

type KeptWrite<Answer, Before, Schema> = Write<Answer, Before> & {
  target: string;
  attempt: string;
  /** What `look` answers, as the device keeps it. After a restart, `find` knows of nothing else. */
  kept: Struct<Before, Schema>;
};

/** `sendOnce` for money of which no other list tells: the device knows of it before its request leaves. */
export async function sendKept<Answer, Before, Schema>({
  kept,
  ...write
}: KeptWrite<Answer, Before, Schema>): Promise<Answer> {
  const { target, attempt, doneText } = write;
  const known = hasUnheard(target) ? undefined : useNotes.getState().byTarget[target];
  const sent = known && readStored(known.before, kept);
  if (sent) {
    const { sentAt = 0 } = known;
    const find: typeof write.find = async (...asked) => {
      const left = await write.find(...asked);
      if (left === null && Date.now() - sentAt < ARRIVES_WITHIN_MS) throw new NotSentError(WAIT);
      return left;
    };
    recallSent({ ...write, ...known, find }, sent);
  }
  try {
    return await sendOnce({
      ...write,
      async look() {
        const before = await write.look();
        await noteFirst(target, { attempt, doneText, before, sentAt: Date.now() });
        return before;
      },
    });
  } finally {
    if (!hasUnheard(target)) note(target, null);
  }
}
