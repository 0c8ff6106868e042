const READINGS = 3;

/** Pages of this size end at other rows. `limit` is that of the pages before, as the service has cut them. */
export const otherPageSize = (limit: number) => Math.max(1, Math.floor(limit * 0.87));

type Row = { id: string };

type Reading<Item> = {
  items: readonly Item[];
  total: number;
  /** Rows per page, as the service has cut them. */
  limit: number;
  /** Whether it went to the end of several pages. Otherwise another one brings nothing new. */
  mayLackRows: boolean;
};

/**
 * Reads a list again where rows are missing at its end: somebody took one away meanwhile, and another slipped into a
 * page that had been read. Or several share a place in the service's order and change pages between two requests. A
 * database then loses the same ones each time that it is asked in the same way, so that the next reading asks for pages
 * of another size, and what was found counts together.
 */
export async function readUntilWhole<Item extends Row>(
  pageSize: number,
  read: (pageSize: number, known: ReadonlyMap<string, Item>) => Promise<Reading<Item>>,
): Promise<{ items: Item[]; total: number }> {
  const known = new Map<string, Item>();
  let size = pageSize;
  for (let readings = 1; ; readings += 1) {
    const { items, total, limit, mayLackRows } = await read(size, known);
    // What an earlier reading had more may be deleted by now.
    if (items.length >= total) return { items: [...items], total };
    for (const item of items) known.set(item.id, item);
    if (known.size >= total || !mayLackRows || readings === READINGS) {
      return { items: [...known.values()], total };
    }
    size = otherPageSize(limit);
  }
}
