import { apiClient } from '@/core/api/apiClient';
import { isTimeout } from '@/core/api/timeLimit';
import { mayBeDone } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';

const PAGE_SIZE = 100;
const MAX_PAGES = 10;
const PAGES_AT_ONCE = 4;
const LOST_PAGE_REST_MS = 1000;
/** What a service answers that is there and can't read one of its records. */
const STUMBLED = 500;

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
};

type Reading<Item> = {
  /** Gets what can be shown before the rest is there. */
  onFirstPage?: (items: Item[]) => void;
  /** For lists that a business has to reach to their end, however long they are. */
  hasNoLimit?: boolean;
  /**
   * What was read before, for lists that are better old in part than not there, or read over and over: it stands in for
   * a page over which the service stumbles. The list counts as truncated then.
   */
  known?: () => readonly Item[];
};

/** Reads a list whole, up to 1000 rows of it or without a limit. */
export async function fetchAllPages<Item extends { id: string }>(
  path: string,
  filters: Readonly<Record<string, string>> = {},
  signal?: AbortSignal,
  { onFirstPage, hasNoLimit = false, known }: Reading<Item> = {},
): Promise<WholeList<Item>> {
  const fetchPage = (page: number) =>
    apiClient
      .get(path, {
        searchParams: { ...filters, page: String(page), limit: String(PAGE_SIZE) },
        signal,
      })
      .json<PagedList<Item>>();

  async function read() {
    const first = await fetchPage(1);
    const { total } = first.meta;
    const isWhole = first.items.length < PAGE_SIZE || first.items.length >= total;
    if (!isWhole) onFirstPage?.(first.items);
    const pageCount = isWhole ? 1 : Math.ceil(total / PAGE_SIZE);
    const readCount = hasNoLimit ? pageCount : Math.min(MAX_PAGES, pageCount);
    let lacksPage = false;
    const readPage = (page: number) =>
      withSecondTry(() => fetchPage(page)).catch((error) => {
        // Over several, the service has other troubles than one record.
        if (!known || lacksPage || httpStatusOf(error) !== STUMBLED) throw error;
        lacksPage = true;
        return { ...first, items: [] };
      });
    const pages = [first, ...(await readLaterPages(readPage, readCount))];
    const rows = new Map(pages.flatMap((page) => page.items).map((row) => [row.id, row]));
    const others = lacksPage && known ? known().filter(({ id }) => !rows.has(id)) : [];
    const items = [...rows.values(), ...others.slice(0, PAGE_SIZE)];
    const mayHaveShifted = pageCount > 1 && readCount === pageCount && !lacksPage;
    return { items, total, truncated: lacksPage || items.length < total, mayHaveShifted };
  }

  const list = await read();
  // Somebody took a row away meanwhile, and another one slipped into a page that had been read.
  const { items, total, truncated } = list.truncated && list.mayHaveShifted ? await read() : list;
  return { items, total, truncated };
}

/** From the second to the last, a few at a time: many more would keep what people press for waiting. */
async function readLaterPages<Page>(readPage: (page: number) => Promise<Page>, count: number) {
  const pages: Page[] = [];
  let next = 2;
  async function readOn() {
    while (next <= count) {
      const page = next++;
      pages[page - 2] = await readPage(page).catch((error) => {
        // The list is read anew, and the rest of thirty pages would be read for nothing.
        next = count + 1;
        throw error;
      });
    }
  }
  await Promise.all(Array.from({ length: PAGES_AT_ONCE }, readOn));
  return pages;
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
