import type { InfiniteData, QueryClient, QueryKey } from '@tanstack/react-query';
import { catchUp } from '@/core/cache/catchUp';
import { readNow } from '@/core/cache/readNow';
import { showChange } from '@/core/cache/showChange';
import { onlineOrderQuery, ooKeys } from './onlineOrderQueries';
import type { OnlineOrder } from './types';

type Page = { items: OnlineOrder[] };
type List = Page | InfiniteData<Page>;

/**
 * Shows a web order as the server has just told it, in its lists, too: hundreds may wait, and are a lot to read for
 * one. Answers whether any list had it.
 */
export function showOnlineOrder(client: QueryClient, order: OnlineOrder): boolean {
  const isListed = listed(client).some(({ id }) => id === order.id);
  const detail = { queryKey: ooKeys.detail(order.id), exact: true };
  showChange(client, detail, (known: OnlineOrder) => laterOf(known, order));
  showChange(client, { queryKey: ooKeys.lists() }, (list: List, key) =>
    'pages' in list
      ? { ...list, pages: list.pages.map((page) => placeOrder(page, order, key)) }
      : placeOrder(list, order, key),
  );
  return isListed;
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
  const order = listed(client).find((one) => one.convertedToPosOrderId === saleId);
  if (order && others.length === 0) void readOnlineOrderAgain(client, order.id);
  else catchUp(client, ooKeys.all);
}

const listed = (client: QueryClient) =>
  client
    .getQueriesData<List>({ queryKey: ooKeys.lists() })
    .flatMap(([, list]) => (list && 'pages' in list ? list.pages : (list ?? [])))
    .flatMap(({ items }) => items);

function placeOrder<Rows extends Page>(page: Rows, order: OnlineOrder, key: QueryKey): Rows {
  const { status } = key.at(-1) as { status?: string | null };
  const items = page.items.flatMap((one) => {
    if (one.id !== order.id) return one;
    const later = laterOf(one, order);
    return !status || status.split(',').includes(later.status) ? later : [];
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
    order.convertedToPosOrderId !== undefined
  );
}
