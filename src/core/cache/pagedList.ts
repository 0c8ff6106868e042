import { apiClient } from '@/core/api/apiClient';
import { isTimeout } from '@/core/api/timeLimit';
import { mayBeDone } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { readUntilWhole } from './readUntilWhole';

const PAGE_SIZE = 100;
const MOST_ROWS = 1000;
const PAGES_AT_ONCE = 4;
const LOST_PAGE_REST_MS = 1000;
/** With more of them, the service is down. */
const MOST_LACKING = 3;

/** The answer of every list that the server pages. */
export type PagedList<Item> = {
  items: Item[];
  meta: {
    /** From 1. */
    page: number;
    /** Rows in the whole list. */
    total: number;
    totalPages?: number;
    /** Rows per page. */
    limit: number;
  };
};

export type WholeList<Item> = {
  items: Item[];
  total: number;
  /** Whether the list has more rows than were read. */
  truncated: boolean;
  /** Whether that is because the service stumbled over some of its pages. */
  lacksPages?: true;
};

type Reading<Item> = {
  /** Gets what can be shown before the rest is there: the first page, and whatever was read where some is lost. */
  onPart?: (items: Item[]) => void;
  /** For lists that a business has to reach to their end, however long they are. */
  hasNoLimit?: boolean;
  /** Of how many rows the pages are read, where the first ones are enough. */
  atMost?: number;
  /** Where most of it is better than nothing: does without a page that the service stumbles over each time. */
  mayLackPages?: boolean;
};

/** Reads a list whole, up to 1000 rows of it or without a limit. */
export async function fetchAllPages<Item extends { id: string }>(
  path: string,
  filters: Readonly<Record<string, string>> = {},
  signal?: AbortSignal,
  { onPart, hasNoLimit = false, atMost = MOST_ROWS, mayLackPages = false }: Reading<Item> = {},
): Promise<WholeList<Item>> {
  const fetchPage = (page: number, pageSize: number) =>
    apiClient
      .get(path, {
        searchParams: { ...filters, page: String(page), limit: String(pageSize) },
        signal,
      })
      .json<Pick<PagedList<Item>, 'items'> & Partial<PagedList<Item>>>();
  let lacking = 0;

  async function read(pageSize: number, known: ReadonlyMap<string, Item>) {
    const first = await fetchPage(1, pageSize);
    // The service may give fewer rows at a time than it was asked for, or a short list without a word on pages.
    const total = first.meta?.total ?? first.items.length;
    const limit = first.meta?.limit || pageSize;
    const pageCount = Math.ceil(total / limit);
    const readCount = hasNoLimit ? pageCount : Math.min(Math.ceil(atMost / limit), pageCount);
    if (readCount > 1 && known.size === 0) onPart?.(first.items);
    const pages = [first];
    const mayLack = mayLackPages ? MOST_LACKING : 0;
    const fetchNext = (page: number) => fetchPage(page, pageSize);
    lacking = await readLaterPages(fetchNext, readCount, pages, mayLack).catch((error) => {
      const found = rowsOf(pages, known);
      if (found.length > first.items.length) onPart?.(found);
      throw error;
    });
    const mayLackRows = readCount > 1 && readCount === pageCount && lacking === 0;
    return { items: rowsOf(pages), total, limit, mayLackRows };
  }

  const { items, total } = await readUntilWhole(PAGE_SIZE, read);
  const list = { items, total, truncated: items.length < total };
  return lacking > 0 ? { ...list, lacksPages: true } : list;
}

/** A page that is missing has left a gap. */
const rowsOf = <Item extends { id: string }>(
  pages: readonly Pick<PagedList<Item>, 'items'>[],
  known: Iterable<[string, Item]> = [],
) => [
  ...new Map([
    ...known,
    ...pages.flatMap(({ items }) => items).map((row) => [row.id, row] as const),
  ]).values(),
];

/**
 * From the second to the last into `pages`, a few at a time: many more would keep what people press for waiting. Does
 * without as many as `mayLack`, and answers how many those are.
 */
async function readLaterPages<Page>(
  fetchPage: (page: number) => Promise<Page>,
  count: number,
  pages: Page[],
  mayLack: number,
) {
  let lacking = 0;
  let next = 2;
  async function readOn() {
    while (next <= count) {
      const page = next++;
      try {
        pages[page - 1] = await withSecondTry(() => fetchPage(page));
      } catch (error) {
        if (httpStatusOf(error) === 500 && lacking < mayLack) {
          lacking++;
          continue;
        }
        // The list is read anew, and the rest of thirty pages would be read for nothing.
        next = count + 1;
        throw error;
      }
    }
  }
  await Promise.all(Array.from({ length: PAGES_AT_ONCE }, readOn));
  return lacking;
}

/** A thin line easily loses one page of thirty, and all the others would be read again for it. */
async function withSecondTry<Page>(read: () => Promise<Page>) {
  try {
    return await read();
  } catch (error) {
    if (!mayBeDone(error) || isTimeout(error)) throw error;
  }
  await new Promise((resolve) => setTimeout(resolve, LOST_PAGE_REST_MS));
  return read();
}
