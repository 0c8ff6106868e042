import type { InfiniteData, QueryClient, QueryKey } from '@tanstack/react-query';
import { catchUp } from '@/core/cache/catchUp';
import type { PagedList } from '@/core/cache/pagedList';
import { nextPage } from '@/core/cache/pages';
import { readNow } from '@/core/cache/readNow';
import { showChange } from '@/core/cache/showChange';
import { tells } from '@/core/cache/tells';
import { onlineOrderQuery, ooKeys } from './onlineOrderQueries';
import type { OnlineOrder } from './types';

/** Without `meta`, it is a whole list. */
type Page = { items: OnlineOrder[] } & Partial<PagedList<OnlineOrder>>;
type List = Page | InfiniteData<Page>;

/**
 * Shows a web order as the server has just told it, in its lists, too: hundreds may wait, and are a lot to read for
 * one. Answers whether any list had it.
 */
export function showOnlineOrder(client: QueryClient, order: OnlineOrder): boolean {
  const isListed = listed(client).some(({ id }) => id === order.id);
  const detail = { queryKey: ooKeys.detail(order.id), exact: true };
  showChange(client, detail, (known: OnlineOrder) => laterOf(known, order));
  const lists = { queryKey: ooKeys.lists() };
  const shortened = client.getQueryCache().findAll({
    ...lists,
    predicate: ({ state, queryKey }) => makesRoom(state.data as List | undefined, order, queryKey),
  });
  showChange(client, lists, (list: List, key) =>
    'pages' in list
      ? { ...list, pages: list.pages.map((page) => placeOrder(page, order, key)) }
      : placeOrder(list, order, key),
  );
  for (const { queryKey } of shortened) catchUp(client, queryKey);
  return isListed;
}

/** Whether an order leaves a list of which only the first ones were read: another one moves up. */
function makesRoom(list: List | undefined, order: OnlineOrder, key: QueryKey) {
  const pages = pagesOf(list);
  const isThere = pages.some(({ items }) => items.some(({ id }) => id === order.id));
  const hasMore = pages.slice(-1).some(({ items, meta }) => meta && nextPage({ items, meta }));
  return isThere && hasMore && !belongs(order, key);
}

/** Reads a web order again, wherever it is shown. */
export async function readOnlineOrderAgain(client: QueryClient, id: string) {
  try {
    showOnlineOrder(client, await readNow(client, onlineOrderQuery(id)));
  } catch {
    catchUp(client, ooKeys.all);
  }
}

/** A web order is shown by the state of its sale, which changes at the till and in the kitchen. */
export function followSales(client: QueryClient, saleIds: readonly string[]) {
  const [saleId, ...others] = saleIds;
  if (!saleId) return;
  const order = listedOrderOf(client, saleId);
  if (order && others.length === 0) void readOnlineOrderAgain(client, order.id);
  else catchUp(client, ooKeys.all);
}

/** The web order that a sale was, if a list has it. */
export const listedOrderOf = (client: QueryClient, saleId: string) =>
  listed(client).find((one) => one.convertedToPosOrderId === saleId);

const listed = (client: QueryClient) =>
  client
    .getQueriesData<List>({ queryKey: ooKeys.lists() })
    .flatMap(([, list]) => pagesOf(list))
    .flatMap(({ items }) => items);

const pagesOf = (list: List | undefined): Page[] =>
  list && 'pages' in list ? list.pages : list ? [list] : [];

function belongs({ status }: OnlineOrder, key: QueryKey) {
  const { status: wanted } = key.at(-1) as { status?: string | null };
  return !wanted || wanted.split(',').includes(status);
}

function placeOrder<Rows extends Page>(page: Rows, order: OnlineOrder, key: QueryKey): Rows {
  const items = page.items.flatMap((one) => {
    if (one.id !== order.id) return one;
    const later = laterOf(one, order);
    return belongs(later, key) ? later : [];
  });
  return { ...page, items };
}

/** An event may come after a later answer. What is accepted or rejected stays so. */
const laterOf = (known: OnlineOrder, told: OnlineOrder) =>
  isDecided(known) && !isDecided(told) ? known : { ...known, ...told };

const isDecided = ({ status, convertedToPosOrderId }: OnlineOrder) =>
  Boolean(convertedToPosOrderId) || status === 'CANCELLED';

/** Whether an event tells all that lists show of a web order. */
export function isWholeOnlineOrder(value: unknown): value is OnlineOrder {
  const order = (value ?? {}) as Partial<OnlineOrder>;
  return (
    [order.id, order.status, order.createdAt].every((text) => typeof text === 'string') &&
    Array.isArray(order.items) &&
    order.total !== undefined &&
    tells(order, 'convertedToPosOrderId')
  );
}
