/*
 * Remembers on the device, by scope and signal id, the count that the user has seen and the time
 * at which a larger one appeared. observeSignal starts or clears that time, acknowledgeScope
 * records a count as seen, and hasDot only reads. Hydration starts on import, and
 * useSignalsHydrated tells callers when it is done.
 */
import { deviceStore } from '@/core/device/deviceStore';

/** How much of a signal the user has seen in one place of the shell. */
type SeenSignal = {
  readonly seenCount: number;
  /** When the count rose above the seen one; null while it hasn't. */
  readonly firstUnseenAt: number | null;
};

type SeenByScope = Readonly<Record<string, Readonly<Record<string, SeenSignal>>>>;

/** How long a dot can stand. */
export const SEEN_EXPIRY_MS = 24 * 60 * 60 * 1000;

const NOTHING_SEEN: SeenSignal = { seenCount: 0, firstUnseenAt: null };

const { useStore, change, hydrate } = deviceStore<{ byScope: SeenByScope }>({
  key: 'kova-seen-signals',
  initial: { byScope: {} },
  // A null turns down a record whose shape doesn't fit, so the store stays at its initial value.
  read(text) {
    const byScope: unknown = JSON.parse(text);
    const isUsable = isRecordOf(byScope, (scope) => isRecordOf(scope, isSeenSignal));
    return isUsable ? { byScope: byScope as SeenByScope } : null;
  },
  write: ({ byScope }) => JSON.stringify(byScope),
});

void hydrate();

export const useSeenByScope = () => useStore((state) => state.byScope);

export const useSignalsHydrated = () => useStore((state) => state.hydrated);

/**
 * With 3 seen and 5 counted, the dot stands from firstUnseenAt until just before 24 hours have
 * passed. A rise that observeSignal hasn't recorded yet shows nothing.
 */
export function hasDot(
  byScope: SeenByScope,
  scope: string,
  id: string,
  count: number,
  now: number,
): boolean {
  const { seenCount, firstUnseenAt } = entryOf(byScope, scope, id);
  if (firstUnseenAt === null || count <= Math.max(0, seenCount)) return false;
  return now - firstUnseenAt < SEEN_EXPIRY_MS;
}

export function observeSignal(scope: string, id: string, count: number, now: number) {
  const { byScope } = useStore.getState();
  const { seenCount, firstUnseenAt } = entryOf(byScope, scope, id);
  // An expired dot counts as seen at the present count: if 7 is observed then, 7 is stored, and
  // only 8 starts a new dot.
  if (firstUnseenAt !== null && now - firstUnseenAt >= SEEN_EXPIRY_MS) {
    return save(scope, { [id]: { seenCount: count, firstUnseenAt: null } });
  }
  // Further growth keeps the first time, so it can't prolong a dot. Falling back to the seen count
  // clears the time but leaves seenCount as it was.
  const next = count > Math.max(0, seenCount) ? (firstUnseenAt ?? now) : null;
  if (next !== firstUnseenAt) save(scope, { [id]: { seenCount, firstUnseenAt: next } });
}

export function acknowledgeScope(scope: string, counts: Readonly<Record<string, number>>) {
  const known = useStore.getState().byScope[scope];
  const isSeen = ([id, count]: [string, number]) =>
    known?.[id]?.seenCount === count && known[id]?.firstUnseenAt === null;
  // Leaves out what is already stored as seen, so that repeated visits cause no change and no
  // write.
  const news = Object.entries(counts).filter((entry) => !isSeen(entry));
  if (news.length === 0) return;
  save(
    scope,
    Object.fromEntries(news.map(([id, seenCount]) => [id, { seenCount, firstUnseenAt: null }])),
  );
}

const entryOf = (byScope: SeenByScope, scope: string, id: string) =>
  byScope[scope]?.[id] ?? NOTHING_SEEN;

const save = (scope: string, entries: Readonly<Record<string, SeenSignal>>) =>
  change(({ byScope }) => ({
    byScope: { ...byScope, [scope]: { ...byScope[scope], ...entries } },
  }));

const isRecordOf = (value: unknown, isEntry: (entry: unknown) => boolean) =>
  typeof value === 'object' && value !== null && Object.values(value).every(isEntry);

function isSeenSignal(value: unknown) {
  const { seenCount, firstUnseenAt } = (value ?? {}) as Partial<SeenSignal>;
  return (
    typeof seenCount === 'number' && (firstUnseenAt === null || typeof firstUnseenAt === 'number')
  );
}
