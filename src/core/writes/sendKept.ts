import { type Struct, string, type, unknown } from 'superstruct';
import { createDeviceNotes } from '../device/deviceNotes';
import { maybe, readStored } from '../device/storedShapes';
import { hasUnheard, recallSent, sendOnce, type Write } from './sendOnce';

/** Writes without an answer, by what they add to. */
const { useNotes, note } = createDeviceNotes({
  name: 'kova-unheard-writes',
  field: 'byTarget',
  value: type({ attempt: string(), doneText: maybe(string()), before: unknown() }),
});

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
  if (sent) recallSent({ ...write, ...known }, sent);
  try {
    return await sendOnce({
      ...write,
      async look() {
        const before = await write.look();
        note(target, { attempt, doneText, before });
        return before;
      },
    });
  } finally {
    if (!hasUnheard(target)) note(target, null);
  }
}
