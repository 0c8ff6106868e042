import { steadyNow } from '@/core/dates/deviceClock';
import { onClearUser } from '@/core/session/clearUserHooks';

/** By then whoever has sold it has taken it, or never will. */
const TURN_MS = 3000;
/** On a slow line, which is theirs, too: they look first, and send five requests one after the other. */
const slowTurnMs = (answerMs: number) => 1500 + 5 * answerMs;
/** Where nobody takes them, the next ones don't wait. */
const ENOUGH = 3;
/** A bad line passes, and a bar gets a printer. */
const TRY_AGAIN_MS = 5 * 60_000;

/** Once it is over, it counts as taken or not. */
type Turn = { kind: string | null; endsAt: number; isCounted?: true };

/** By the ids of their jobs. */
const turns = new Map<string, Turn>();
/** How many papers in a row nobody has taken, and when the last of them was left to somebody. */
const unused = new Map<string | null, { count: number; lastAt: number }>();
onClearUser(() => {
  turns.clear();
  unused.clear();
});

const isOver = ({ endsAt }: Turn) => endsAt <= steadyNow();

function isInVain(kind: string | null): boolean {
  const { count, lastAt } = unused.get(kind) ?? { count: 0, lastAt: 0 };
  return kind !== null && count >= ENOUGH && steadyNow() - lastAt < TRY_AGAIN_MS;
}

/** Whatever was not seen again was taken. Should it be seen later, it has had its turn. */
function countTaken() {
  for (const [id, turn] of turns) {
    if (!isOver(turn)) continue;
    if (!turn.isCounted) unused.delete(turn.kind);
    turn.isCounted = true;
    if (steadyNow() - turn.endsAt >= TRY_AGAIN_MS) turns.delete(id);
  }
}

/**
 * The service may put dishes for several printers on one paper. Whoever has sold them takes it out of the queue, and
 * sends each printer its own, so that stations give them time for it.
 */
export const sellersTurn = {
  /**
   * Asked each time that such a paper is seen in the queue. What is in vain for one kind isn't so for another, and is so
   * for none where that is null. `answerMs`: how long the service takes to answer here.
   */
  isOn(jobId: string, kind: string | null, answerMs: number): boolean {
    const turn = turns.get(jobId);
    if (!turn) {
      countTaken();
      if (isInVain(kind)) return false;
      turns.set(jobId, { kind, endsAt: steadyNow() + Math.max(TURN_MS, slowTurnMs(answerMs)) });
      return true;
    }
    if (!isOver(turn)) return true;
    if (!turn.isCounted)
      unused.set(kind, { count: (unused.get(kind)?.count ?? 0) + 1, lastAt: steadyNow() });
    turn.isCounted = true;
    return false;
  },

  /** When the next of them is over. */
  nextEndAt(): number | null {
    const ends = [...turns.values()].filter((turn) => !isOver(turn)).map(({ endsAt }) => endsAt);
    return ends.length > 0 ? Math.min(...ends) : null;
  },
};
