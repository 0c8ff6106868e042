import { type Struct, string, type } from 'superstruct';
import { isServiceReachable, REACHABLE_SOON_MS } from '@/core/api/isServiceReachable';
import { listOf, orNull } from '@/core/device/storedShapes';
import { mayBeDone } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { UnsureWriteError, unseenFailure } from '@/core/errors/unseenFailure';
import { addToast } from '@/core/notices/addToast';
import { finishLook, lookLater } from './lookLater';
import type { Patience } from './sending';
import { sendOnce } from './sendOnce';
import { hasUnheard } from './unanswered';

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

/** The ids in the list, or why nobody can read them, which is no reason to turn a delivery away. */
type Listed = readonly string[] | 'hidden' | 'down';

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
  /** What was there as it was sent. */
  let listed = 'hidden' as Listed;
  /** What anybody knows of the row that it leaves. */
  let trace: 'not sent' | 'unseen' | 'looked for' = 'not sent';
  let isTold = false;
  let hasStraggler = hasUnheard(write.target);

  async function readIds(): Promise<Listed> {
    try {
      await finishLook(write.target);
      return seen ? [...seen] : (await list(sent)).map(({ id }) => id);
    } catch (error) {
      // Without a line the write would get no further either.
      if (mayBeDone(error) && !(await isServiceReachable(REACHABLE_SOON_MS))) throw error;
      return HIDDEN.includes(httpStatusOf(error)) ? 'hidden' : 'down';
    }
  }
  const before = (): Before<Sent> => ({ known: typeof listed === 'string' ? null : listed, sent });
  async function findNew({ known, sent }: Before<Sent>) {
    if (!known) return null;
    return (await list(sent)).filter((row) => !known.includes(row.id) && isLike(row, sent));
  }
  function tellIfDoubled(rows: readonly Row[] | null, answer: Answer | Row, of: Sent) {
    if (isTold || !rows || rows.length < 2) return;
    isTold = true;
    tellOfDoubled?.(rows, answer, of);
  }

  const answer = await sendOnce<Answer | Row, Before<Sent>>({
    ...write,
    kept: kept && beforeOf(kept),
    async look() {
      listed = await readIds();
      return before();
    },
    send(patience) {
      trace = 'unseen';
      return write.send(patience);
    },
    async find(before, _failure, isSame) {
      // Asked about an earlier one, of which only the device's note tells since a restart.
      if (trace === 'not sent') hasStraggler = true;
      const rows = await findNew(before).catch((error) => {
        // Somebody else may have signed in, who could never go on.
        if (HIDDEN.includes(httpStatusOf(error))) return [];
        // Without a name for their attempt, people may be at the same one again.
        throw isSame || write.attempt === undefined ? new UnsureWriteError() : error;
      });
      trace = rows ? 'looked for' : 'unseen';
      const own = rows?.find((one) => isOwn(one, before.sent)) ?? null;
      // Also for whoever asks minutes later, after an outage.
      if (own) tellIfDoubled(rows, own, before.sent);
      return own;
    },
  }).catch((error) => {
    throw trace === 'unseen' ? unseenFailure(error) : error;
  });
  if (tellOfDoubled) {
    if (listed === 'down') addToast(UNCHECKED);
    const look = async () => {
      const rows = await findNew(before());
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
