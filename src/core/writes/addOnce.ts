import { isServiceReachable, REACHABLE_SOON_MS } from '@/core/api/isServiceReachable';
import { mayBeDone } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { addToast } from '@/core/notices/addToast';
import { finishLook, lookLater } from './lookLater';
import type { Patience } from './sending';
import { isOnItsWay, sendOnce } from './sendOnce';

type Addition<Row, Answer> = {
  /** As for `sendOnce`. */
  target: string;
  attempt?: string | symbol;
  doneText: string;
  /** What it adds a row to: the latest ones will do. */
  list: () => Promise<readonly Row[]>;
  /** The ids that were there when people decided. Left out, those that are there as it is sent. */
  seen?: ReadonlySet<string>;
  /** Whether a row that is new there can be the one that was sent. */
  isLike: (row: Row) => boolean;
  /** Narrower, where people should also hear of a colleague's that is much like it. */
  isOwn?: (row: Row) => boolean;
  send: (patience: Patience) => Promise<Answer>;
  isEcho?: (error: unknown) => boolean;
  /**
   * Systems repeat a request by themselves when its line breaks, and answer with the second one. Left out
   * where the sender sees that in the answer.
   */
  tellOfDoubled?: (rows: readonly Row[], answer: Answer | Row) => unknown;
  /** Where colleagues who do the same at that moment count as doubles, too: by then theirs is there. */
  doubledWithinMs?: number;
};

const HIDDEN: readonly unknown[] = [403, 404];

/** It may be done, and nothing will tell: only people can see to it that it isn't done twice. */
export class UnsureWriteError extends Error {
  readonly code = 'WRITE_MAYBE_DONE';
}

/** How a write has failed that had left, and of which no list will tell. */
export const unseenFailure = (error: unknown) =>
  mayBeDone(error) && !isOnItsWay(error) ? new UnsureWriteError() : error;

/** What was there before the first of several attempts: whatever comes twice has come since then. */
const unheard = new Map<string, { attempt?: string | symbol; known: ReadonlySet<string> }>();

/** Adds once what has no id of its own: it is known again by the new row that it leaves in a list. */
export async function addOnce<Row extends { id: string }, Answer>({
  list,
  seen,
  isLike,
  isOwn = isLike,
  tellOfDoubled,
  doubledWithinMs,
  ...write
}: Addition<Row, Answer>): Promise<Answer | Row> {
  /** Null where the list can't be read, which is no reason to turn a delivery away. */
  let known: ReadonlySet<string> | null | undefined;
  let isListDown = false;
  /** It has left, and nobody could look since. */
  let isUnseen = false;
  let isTold = false;
  const earlier = unheard.get(write.target);
  const seenFirst =
    write.attempt !== undefined && earlier?.attempt === write.attempt && earlier.known;
  let hasStraggler = false;
  function tellIfDoubled(rows: readonly Row[], answer: Answer | Row) {
    if (isTold || rows.length < 2) return;
    isTold = true;
    tellOfDoubled?.(rows, answer);
  }
  async function findNew(before: ReadonlySet<string> | null | undefined) {
    if (!before) return [];
    return (await list()).filter((row) => !before.has(row.id) && isLike(row));
  }
  async function look() {
    try {
      await finishLook(write.target);
      known = seen || seenFirst || new Set((await list()).map(({ id }) => id));
    } catch (error) {
      // Without a line the write would get no further either.
      if (mayBeDone(error) && !(await isServiceReachable(REACHABLE_SOON_MS))) throw error;
      isListDown = !HIDDEN.includes(httpStatusOf(error));
      known = null;
    }
    return known;
  }
  const answer = await sendOnce<Answer | Row, ReadonlySet<string> | null>({
    ...write,
    look,
    send(patience) {
      isUnseen = true;
      hasStraggler = Boolean(seenFirst);
      return write.send(patience);
    },
    async find(before, _failure, isSame) {
      const rows = await findNew(before).catch((error) => {
        // Without a name for their attempt, people may be at the same one again.
        throw isSame || write.attempt === undefined ? new UnsureWriteError() : error;
      });
      isUnseen = before === null;
      const own = rows.find(isOwn) ?? null;
      // Also for whoever asks minutes later, after an outage.
      if (own) tellIfDoubled(rows, own);
      return own;
    },
  }).catch((error) => {
    if (known && mayBeDone(error)) unheard.set(write.target, { attempt: write.attempt, known });
    throw isUnseen ? unseenFailure(error) : error;
  });
  unheard.delete(write.target);
  if (tellOfDoubled) {
    if (isListDown) addToast(UNCHECKED);
    const look = async () => {
      const rows = await findNew(known);
      return () => tellIfDoubled(rows, answer);
    };
    void lookLater(write.target, look, { restMs: doubledWithinMs, hasStraggler });
  }
  return answer;
}

const UNCHECKED = {
  title: 'Quedó registrado, sin comprobar',
  description:
    'El historial no responde, y no pudimos ver si quedó una sola vez. Revisalo más tarde.',
  color: 'warning',
  dedupeKey: 'unseen-write',
} as const;
