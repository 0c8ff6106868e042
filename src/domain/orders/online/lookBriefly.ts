import { isTimeout, withinLimit } from '@/core/api/timeLimit';
import { steadyNow } from '@/core/dates/deviceClock';

/** How long people wait for web orders. Before a write, `lookNow` gives up on the sale itself after 3 s. */
const PATIENCE_MS = {
  /** For whoever only looks at many sales. */
  lists: 500,
  /** Somebody may be about to charge one, or hand it over. */
  sales: 2000,
  /** The money is about to be taken, and would be taken twice. */
  payments: 3000,
  /** Nobody waits for what an event has told. */
  events: 3000,
};

export type Readings = keyof typeof PATIENCE_MS;

const REST_MS = 60_000;

/** For these, people wait each time. */
const NEVER_RESTS: readonly Readings[] = ['payments', 'events'];

const waitedInVain = new Map<Readings, number>();

/**
 * What is found about web orders, or null where it takes too long. The look goes on, and for a while nobody waits long for
 * others of its kind.
 */
export async function lookBriefly<Found>(look: Promise<Found>, kind: Readings) {
  const since = waitedInVain.get(kind) ?? Number.NEGATIVE_INFINITY;
  const isSlow = !NEVER_RESTS.includes(kind) && steadyNow() - since < REST_MS;
  // Whoever charges would take the money twice, where the service is quick again.
  const milliseconds = PATIENCE_MS[kind] / (isSlow ? 4 : 1);
  return withinLimit(look, { milliseconds }).catch((error) => {
    // The last look before a payment begins right after this one.
    const rested = kind === 'payments' ? 'sales' : kind;
    if (!isSlow && isTimeout(error)) waitedInVain.set(rested, steadyNow());
    return null;
  });
}
