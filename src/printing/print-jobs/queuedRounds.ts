import { number } from 'superstruct';
import { withinLimit } from '@/core/api/timeLimit';
import { createDeviceNotes } from '@/core/device/deviceNotes';

/** One may come too late on a bad line. */
const ENOUGH = 2;

/** The kitchen doesn't wait for a device that can't read what it has noted. */
const READ_MS = 500;

/** For how many rounds in a row a branch's service had no paper. Zero once it has queued one. */
const { useNotes, note, whenRead } = createDeviceNotes({
  name: 'kova-queued-rounds',
  field: 'missedAt',
  value: number(),
});

type Added = {
  branchId: string | null;
  /** It was sold on its own, and the service has added it to an account: another request than a round's. */
  isJoined?: boolean;
};

const keyOf = ({ branchId, isJoined }: Added) => `${branchId ?? ''}${isJoined ? '/joined' : ''}`;

/** Whether a service queues kitchen tickets of what is added to an order. Only waiting for them shows that. */
export const queuedRounds = {
  async areAwaited(added: Added): Promise<boolean> {
    await withinLimit(whenRead(), { milliseconds: READ_MS }).catch(() => undefined);
    return (useNotes.getState().missedAt[keyOf(added)] ?? 0) < ENOUGH;
  },
  note(added: Added, isQueued: boolean) {
    const key = keyOf(added);
    const missed = useNotes.getState().missedAt[key];
    if (missed !== 0) note(key, isQueued ? 0 : (missed ?? 0) + 1);
  },
  /** Whether this device has seen one. */
  haveCome: (added: Added) => useNotes.getState().missedAt[keyOf(added)] === 0,
};
