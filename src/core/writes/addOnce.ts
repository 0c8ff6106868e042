import { type Struct, string, type } from 'superstruct';
import { isServiceReachable, REACHABLE_SOON_MS } from '@/core/api/isServiceReachable';
import { listOf, orNull } from '@/core/device/storedShapes';
import { mayBeDone } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { UnsureWriteError, unseenFailure } from '@/core/errors/unseenFailure';
import { addToast } from '@/core/notices/addToast';
import { finishLook, lookLater } from './lookLater';
import type { Patience } from './sending';
import { sendKept } from './sendKept';
import { hasUnheard, sendOnce, type Write } from './sendOnce';

type Addition<Row, Answer, Sent> = {
  /** As for `sendOnce`. */
  target: string;
  attempt?: string;
  doneText: string;
  isUnique?: boolean;
  /** By what its row is known. */
  sent: Sent;
  /** The same as the device keeps it, for money and goods: people close an app that is slow. */
  kept?: Struct<Sent, unknown>;
  /** What it adds a row to: the latest ones will do. */
  list: (sent: Sent) => Promise<readonly Row[]>;
  /** The ids that were there when people decided. Left out, those that are there as it is sent. */
  seen?: ReadonlySet<string>;
  /** Whether a row that is new there can be the one that was sent. */
  isLike: (row: Row, sent: Sent) => boolean;
  /** Narrower, where people should also hear of a colleague's that is much like it. */
  isOwn?: (row: Row, sent: Sent) => boolean;
  send: (patience: Patience) => Promise<Answer>;
  isEcho?: (error: unknown) => boolean;
  /**
   * Systems repeat a request by themselves when its line breaks, and answer with the second one. Left out
   * where the sender sees that in the answer.
   */
  tellOfDoubled?: (rows: readonly Row[], answer: Answer | Row, sent: Sent) => unknown;
  /** Where colleagues who do the same at that moment count as doubles, too: by then theirs is there. */
  doubledWithinMs?: number;
};

/** What there was before, and what was sent. */
type Before<Sent> = { known: readonly string[] | null; sent: Sent };

const HIDDEN: readonly unknown[] = [403, 404];

/** Adds once what has no id of its own: it is known again by the new row that it leaves in a list. */
export async function addOnce<Row extends { id: string }, Answer, Sent>({
  sent,
  kept,
  list,
  seen,
  isLike,
  isOwn = isLike,
  tellOfDoubled,
  doubledWithinMs,
  ...write
}: Addition<Row, Answer, Sent>): Promise<Answer | Row> {
  /** Null where the list can't be read, which is no reason to turn a delivery away. */
  let known: ReadonlySet<string> | null = null;
  let isListDown = false;
  /** It has left, and nobody could look since. */
  let isUnseen = false;
  let isTold = false;
  const hasStraggler = hasUnheard(write.target);
  function tellIfDoubled(rows: readonly Row[], answer: Answer | Row, of: Sent) {
    if (isTold || rows.length < 2) return;
    isTold = true;
    tellOfDoubled?.(rows, answer, of);
  }
  async function findNew(before: Before<Sent>) {
    if (!before.known) return [];
    const known = new Set(before.known);
    return (await list(before.sent)).filter(
      (row) => !known.has(row.id) && isLike(row, before.sent),
    );
  }
  const thisOne = () => ({ known: known && [...known], sent });
  async function look() {
    try {
      await finishLook(write.target);
      known = seen || new Set((await list(sent)).map(({ id }) => id));
    } catch (error) {
      // Without a line the write would get no further either.
      if (mayBeDone(error) && !(await isServiceReachable(REACHABLE_SOON_MS))) throw error;
      isListDown = !HIDDEN.includes(httpStatusOf(error));
      known = null;
    }
    return thisOne();
  }
  const sending = {
    ...write,
    look,
    send(patience) {
      isUnseen = true;
      return write.send(patience);
    },
    async find(before, _failure, isSame) {
      const rows = await findNew(before).catch((error) => {
        // Somebody else may have signed in, who could never go on.
        if (HIDDEN.includes(httpStatusOf(error))) return [];
        // Without a name for their attempt, people may be at the same one again.
        throw isSame || write.attempt === undefined ? new UnsureWriteError() : error;
      });
      isUnseen = before.known === null;
      const own = rows.find((row) => isOwn(row, before.sent)) ?? null;
      // Also for whoever asks minutes later, after an outage.
      if (own) tellIfDoubled(rows, own, before.sent);
      return own;
    },
  } satisfies Write<Answer | Row, Before<Sent>>;
  const outcome = kept
    ? sendKept<Answer | Row, Before<Sent>, unknown>({ ...sending, kept: beforeOf(kept) })
    : sendOnce<Answer | Row, Before<Sent>>(sending);
  const answer = await outcome.catch((error) => {
    throw isUnseen ? unseenFailure(error) : error;
  });
  if (tellOfDoubled) {
    if (isListDown) addToast(UNCHECKED);
    const look = async () => {
      const rows = await findNew(thisOne());
      return () => tellIfDoubled(rows, answer, sent);
    };
    void lookLater(write.target, look, { restMs: doubledWithinMs, hasStraggler });
  }
  return answer;
}

const beforeOf = <Sent>(sent: Struct<Sent, unknown>) =>
  type({ known: orNull(listOf(string())), sent }) as unknown as Struct<Before<Sent>, unknown>;

const UNCHECKED = {
  title: 'Quedó registrado, sin comprobar',
  description:
    'El historial no responde, y no pudimos ver si quedó una sola vez. Revisalo más tarde.',
  color: 'warning',
  dedupeKey: 'unseen-write',
} as const;
