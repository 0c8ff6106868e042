import type { Query, QueryClient, QueryKey } from '@tanstack/react-query';
import { catchUp } from './catchUp';
import type { PagedList } from './pagedList';
import { otherPageSize, readUntilWhole } from './readUntilWhole';

const CHANGED = 'La paginación cambió. Actualizá la lista antes de continuar.';
const INCOMPLETE = 'La lista está incompleta. Actualizá para reintentar.';

const PAGE_SIZE = 100;

type Meta = PagedList<unknown>['meta'];

const countPages = ({ totalPages, total, limit }: Meta) => totalPages ?? Math.ceil(total / limit);

export const nextPage = ({ meta }: PagedList<unknown>): number | undefined =>
  meta.page < countPages(meta) ? meta.page + 1 : undefined;

/** One list of all pages. A record that moved to a later page meanwhile keeps its place, as it was read last. */
export function mergePages<Item extends { id: string }>(
  pages: readonly PagedList<Item>[],
): PagedList<Item> {
  const meta = pages.at(-1)?.meta ?? { page: 1, total: 0, totalPages: 0, limit: 50 };
  const items = new Map<string, Item>();
  for (const item of pages.flatMap((page) => page.items)) items.set(item.id, item);
  return { items: [...items.values()], meta: { ...meta, totalPages: countPages(meta) } };
}

/** The same for a list that loads as it is scrolled. */
export const mergeLoadedPages = <Item extends { id: string }>(loaded: {
  pages: readonly PagedList<Item>[];
}) => mergePages(loaded.pages);

type Answer<Item> = { items: Item[]; meta?: Meta };

/** Some releases of the server answer short lists whole, without a word on pages. */
export const orWhole = <Item>({ items, meta }: Answer<Item>): PagedList<Item> => ({
  items,
  meta: meta ?? { page: 1, total: items.length, limit: items.length || 1 },
});

/**
 * For lists whose answer may have no more than a total, or not even that, which then reads 0. The service may give fewer
 * rows at a time than it was asked for, so that a short page isn't taken for the last one.
 */
export function asPage<Item>(
  { items, meta, total }: Answer<Item> & { total?: number },
  page: number,
  limit: number,
): PagedList<Item> {
  if (meta) return { items, meta };
  const isLast = items.length === 0 || page * items.length >= (total ?? Number.POSITIVE_INFINITY);
  return { items, meta: { page, limit, total: total ?? 0, totalPages: isLast ? page : page + 1 } };
}

type PageRequest = {
  pageParam: number;
  signal: AbortSignal;
  client: QueryClient;
  queryKey: QueryKey;
};

/** How many rows there were when the last page of a list was read. */
const lastTotals = new WeakMap<Query, number>();

/**
 * Where somebody has taken a row away since the page before, the first one of this page has slipped into that one, and
 * no page that is still to come has it: the list is read anew.
 */
function noticeShift({ client, queryKey, pageParam }: PageRequest, { total }: Meta) {
  const list = client.getQueryCache().find({ queryKey, exact: true });
  if (!list) return;
  const before = lastTotals.get(list) ?? 0;
  lastTotals.set(list, total);
  if (pageParam > 1 && total < before) catchUp(client, queryKey);
}

type ReadPage<Item> = (
  page: number,
  signal: AbortSignal,
  limit: number,
) => Promise<PagedList<Item>>;

/** What the pages of a list have shown so far. */
const shownIds = new WeakMap<Query, Set<string>>();

/** The last page, with what was in none, as `readUntilWhole` tells. */
async function withLostRows<Item extends { id: string }>(
  { client, queryKey, pageParam, signal }: PageRequest,
  last: PagedList<Item>,
  readPage: ReadPage<Item>,
): Promise<PagedList<Item>> {
  const list = client.getQueryCache().find({ queryKey, exact: true });
  if (!list) return last;
  const shown = (pageParam > 1 && shownIds.get(list)) || new Set<string>();
  shownIds.set(list, shown);
  for (const { id } of last.items) shown.add(id);
  if (pageParam === 1 || nextPage(last)) return last;
  const lost: Item[] = [];
  let number: number | undefined = 1;
  while (number && shown.size < last.meta.total) {
    const other = await readPage(number, signal, otherPageSize(last.meta.limit));
    lost.push(...other.items.filter(({ id }) => !shown.has(id)));
    for (const { id } of lost) shown.add(id);
    number = nextPage(other);
  }
  return { ...last, items: [...last.items, ...lost] };
}

/** A service that tells nothing of pages may know none: it answers the whole list each time, without an end. */
function isRepeated<Item extends { id: string }>([first, ...later]: readonly PagedList<Item>[]) {
  const last = later.at(-1);
  return last?.meta.total === 0 && last.items[0]?.id === first?.items[0]?.id;
}

/**
 * What `infiniteQueryOptions` needs for a list that people leaf through: `PageList` loads it on. With a `pageSize` it has
 * all rows at its end, also where several share a place in the service's order.
 */
export const loadsOn = <Item extends { id: string }>(readPage: ReadPage<Item>, pageSize = 0) => ({
  async queryFn(request: PageRequest) {
    const page = orWhole(await readPage(request.pageParam, request.signal, pageSize));
    noticeShift(request, page.meta);
    return pageSize > 0 ? withLostRows(request, page, readPage) : page;
  },
  initialPageParam: 1,
  getNextPageParam: (last: PagedList<Item>, pages: readonly PagedList<Item>[]) =>
    isRepeated(pages) ? undefined : nextPage(last),
  select: mergeLoadedPages<Item>,
});

/** For records that the server finds in no other way than by going through their list. Null when it has none. */
export async function findInPages<Item extends { id: string }>(
  loadPage: (page: number) => Promise<PagedList<Item>>,
  isWanted: (item: Item) => boolean,
): Promise<Item | null> {
  const pages: PagedList<Item>[] = [];
  let number: number | undefined = 1;
  while (number) {
    const page: PagedList<Item> = orWhole(await loadPage(number));
    const item = page.items.find(isWanted);
    if (item) return item;
    pages.push(page);
    number = isRepeated(pages) ? undefined : nextPage(page);
  }
  return null;
}

/**
 * A whole list, for screens that must not act on a part of it. One page after the other, because
 * only then a change in between shows.
 */
export async function collectPages<Item extends { id: string }>(
  loadPage: (page: number, limit: number) => Promise<PagedList<Item>>,
): Promise<PagedList<Item>> {
  let list = mergePages<Item>([]);
  const { items } = await readUntilWhole<Item>(PAGE_SIZE, async (pageSize) => {
    const pages: PagedList<Item>[] = [];
    let number: number | undefined = 1;
    while (number) {
      const page: PagedList<Item> = orWhole(await loadPage(number, pageSize));
      if (!isConsistent(page, number, pages[0] ?? page)) throw new Error(CHANGED);
      pages.push(page);
      number = nextPage(page);
    }
    list = mergePages(pages);
    const { total, limit } = list.meta;
    return { items: list.items, total, limit, mayLackRows: pages.length > 1 };
  });
  if (items.length !== list.meta.total) throw new Error(INCOMPLETE);
  return { ...list, items };
}

function isConsistent<Item>(
  { items, meta }: PagedList<Item>,
  asked: number,
  first: PagedList<Item>,
) {
  const { page, total, totalPages, limit } = meta;
  const areCounts = Number.isInteger(total) && total >= 0 && Number.isInteger(limit) && limit >= 1;
  const pageCount = Math.ceil(total / limit);
  return (
    areCounts &&
    (totalPages ?? pageCount) === pageCount &&
    total === first.meta.total &&
    limit === first.meta.limit &&
    page === asked &&
    (items.length > 0 || page >= pageCount)
  );
}
