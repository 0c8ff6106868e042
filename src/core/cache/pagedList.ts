import { apiClient } from '@/core/api/apiClient';

const PAGE_SIZE = 100;
const MAX_PAGES = 10;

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

type WholeList<Item> = {
  items: Item[];
  total: number;
  /** Whether the list has more rows than were read. */
  truncated: boolean;
};

/** Reads a list of up to 1000 rows whole. `onFirstPage` gets what can be shown before the rest is there. */
export async function fetchAllPages<Item>(
  path: string,
  filters: Readonly<Record<string, string>> = {},
  signal?: AbortSignal,
  onFirstPage?: (items: Item[]) => void,
): Promise<WholeList<Item>> {
  const fetchPage = (page: number) =>
    apiClient
      .get(path, {
        searchParams: { ...filters, page: String(page), limit: String(PAGE_SIZE) },
        signal,
      })
      .json<PagedList<Item>>();

  const first = await fetchPage(1);
  const { total } = first.meta;
  const isWhole = first.items.length < PAGE_SIZE || first.items.length >= total;
  if (!isWhole) onFirstPage?.(first.items);
  const pageCount = isWhole ? 1 : Math.min(MAX_PAGES, Math.ceil(total / PAGE_SIZE));
  const laterPages = Array.from({ length: pageCount - 1 }, (_, index) => fetchPage(index + 2));
  const items = [first, ...(await Promise.all(laterPages))].flatMap((page) => page.items);
  return { items, total, truncated: items.length < total };
}
