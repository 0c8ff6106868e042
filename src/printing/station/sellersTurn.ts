import { steadyNow } from '@/core/dates/deviceClock';
import { onClearUser } from '@/core/session/clearUserHooks';

/** By then whoever has sold it has taken it, or never will. */
const TURN_MS = 3000;
/** Where nobody takes them, the next ones don't wait. */
const ENOUGH = 3;

type Turn = { endsAt: number; isUnused?: true };

/** By the ids of their jobs. */
const turns = new Map<string, Turn>();
/** How many papers in a row nobody has taken. */
let unused = 0;
onClearUser(() => {
  turns.clear();
  unused = 0;
});

const isOver = ({ endsAt }: Turn) => endsAt <= steadyNow();

/**
 * The service may put dishes for several printers on one paper. Whoever has sold them takes it out of the queue, and
 * sends each printer its own, so that stations give them time for it.
 */
export const sellersTurn = {
  /** Asked each time that such a paper is seen in the queue. */
  isOn(jobId: string): boolean {
    const turn = turns.get(jobId);
    if (!turn) {
      // Whatever was not seen again was taken.
      const taken = [...turns].filter(([, one]) => isOver(one) && !one.isUnused);
      for (const [id] of taken) turns.delete(id);
      if (taken.length > 0) unused = 0;
      if (unused < ENOUGH) turns.set(jobId, { endsAt: steadyNow() + TURN_MS });
      return unused < ENOUGH;
    }
    if (!isOver(turn)) return true;
    if (!turn.isUnused) unused++;
    turn.isUnused = true;
    return false;
  },

  /** When the next of them is over. */
  nextEndAt(): number | null {
    const ends = [...turns.values()].filter((turn) => !isOver(turn)).map(({ endsAt }) => endsAt);
    return ends.length > 0 ? Math.min(...ends) : null;
  },
};
