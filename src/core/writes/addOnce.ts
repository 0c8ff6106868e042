import { lookLater, lookNow } from './lookLater';
import { readIfAllowed } from './readIfAllowed';
import { sendOnce } from './sendOnce';

type Addition<Row, Answer> = {
  /** As for `sendOnce`. */
  target: string;
  attempt?: string | symbol;
  doneText: string;
  /** What it adds a row to: the latest ones will do. */
  list: () => Promise<readonly Row[]>;
  /** Whether a row that is new there can be the one that was sent. */
  isLike: (row: Row) => boolean;
  send: () => Promise<Answer>;
  isEcho?: (error: unknown) => boolean;
  /** Systems repeat a request by themselves when its line breaks, and answer with the second one. */
  tellOfDoubled: (rows: readonly Row[]) => unknown;
};

/** Adds once what has no id of its own: it is known again by the new row that it leaves in a list. */
export async function addOnce<Row extends { id: string }, Answer>({
  list,
  isLike,
  tellOfDoubled,
  ...write
}: Addition<Row, Answer>): Promise<Answer | Row> {
  let known: ReadonlySet<string> | null = null;
  async function findNew(before: ReadonlySet<string> | null) {
    if (!before) return [];
    return (await list()).filter((row) => !before.has(row.id) && isLike(row));
  }
  const answer = await sendOnce<Answer | Row, ReadonlySet<string> | null>({
    ...write,
    async look() {
      await lookNow(write.target);
      // Whoever may not see the list can still add to it.
      known = await readIfAllowed(async () => new Set((await list()).map(({ id }) => id)));
      return known;
    },
    find: async (before) => (await findNew(before))[0] ?? null,
  });
  void lookLater(write.target, async () => {
    const rows = await findNew(known);
    return rows.length > 1 ? () => tellOfDoubled(rows) : null;
  });
  return answer;
}
