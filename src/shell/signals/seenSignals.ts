import { create } from 'zustand';
import { keyValueStore } from '@/platform/keyValueStore';

/** How much of a signal the user has seen in one place of the shell. */
type SeenSignal = {
  readonly seenCount: number;
  /** When the count rose above the seen one; null while it hasn't. */
  readonly firstUnseenAt: number | null;
};

export type SeenByScope = Readonly<Record<string, Readonly<Record<string, SeenSignal>>>>;

/** How long a dot can stand. */
export const SEEN_EXPIRY_MS = 24 * 60 * 60 * 1000;

const STORAGE_KEY = 'kova-seen-signals';
const NOTHING_SEEN: SeenSignal = { seenCount: 0, firstUnseenAt: null };

/** Belongs to the device: it outlives a sign-out. */
const useSeenSignals = create<{ byScope: SeenByScope; isHydrated: boolean }>()(() => ({
  byScope: {},
  isHydrated: false,
}));

export const useSeenByScope = () => useSeenSignals((state) => state.byScope);

export const useSignalsHydrated = () => useSeenSignals((state) => state.isHydrated);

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
  const { byScope } = useSeenSignals.getState();
  const { seenCount, firstUnseenAt } = entryOf(byScope, scope, id);
  if (firstUnseenAt !== null && now - firstUnseenAt >= SEEN_EXPIRY_MS) {
    return save(scope, { [id]: { seenCount: count, firstUnseenAt: null } });
  }
  const next = count > Math.max(0, seenCount) ? (firstUnseenAt ?? now) : null;
  if (next !== firstUnseenAt) save(scope, { [id]: { seenCount, firstUnseenAt: next } });
}

export function acknowledgeScope(scope: string, counts: Readonly<Record<string, number>>) {
  const known = useSeenSignals.getState().byScope[scope];
  const isSeen = ([id, count]: [string, number]) =>
    known?.[id]?.seenCount === count && known[id]?.firstUnseenAt === null;
  const news = Object.entries(counts).filter((entry) => !isSeen(entry));
  if (news.length === 0) return;
  save(
    scope,
    Object.fromEntries(news.map(([id, seenCount]) => [id, { seenCount, firstUnseenAt: null }])),
  );
}

const entryOf = (byScope: SeenByScope, scope: string, id: string) =>
  byScope[scope]?.[id] ?? NOTHING_SEEN;

function save(scope: string, entries: Readonly<Record<string, SeenSignal>>) {
  const { byScope: known } = useSeenSignals.getState();
  const byScope = { ...known, [scope]: { ...known[scope], ...entries } };
  useSeenSignals.setState({ byScope });
  // The next change writes the whole record again.
  keyValueStore.setItem(STORAGE_KEY, JSON.stringify(byScope)).catch(() => undefined);
}

async function hydrate() {
  const stored = await keyValueStore.getItem(STORAGE_KEY).catch(() => null);
  useSeenSignals.setState({ byScope: readRecord(stored), isHydrated: true });
}

function readRecord(stored: string | null): SeenByScope {
  try {
    const record: unknown = JSON.parse(stored ?? '{}');
    return isRecordOf(record, (scope) => isRecordOf(scope, isSeenSignal))
      ? (record as SeenByScope)
      : {};
  } catch {
    return {};
  }
}

const isRecordOf = (value: unknown, isEntry: (entry: unknown) => boolean) =>
  typeof value === 'object' && value !== null && Object.values(value).every(isEntry);

function isSeenSignal(value: unknown) {
  const { seenCount, firstUnseenAt } = (value ?? {}) as Partial<SeenSignal>;
  return (
    typeof seenCount === 'number' && (firstUnseenAt === null || typeof firstUnseenAt === 'number')
  );
}

void hydrate();
