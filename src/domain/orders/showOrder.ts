import type { InfiniteData, QueryClient, QueryKey } from '@tanstack/react-query';
import { catchUp } from '@/core/cache/catchUp';
import type { PagedList } from '@/core/cache/pagedList';
import { nextPage } from '@/core/cache/pages';
import { orderKeys } from '@/core/cache/queryKeys';
import { showChange } from '@/core/cache/showChange';
import { isOvertaken } from './isOvertaken';
import { isClosed } from './orderActions';
import type { OrderFilters } from './ordersApi';
import { seatOrder } from './seatOrder';
import type { PosOrder } from './types';
import { updatedOrder } from './updatedOrder';

type Page = PagedList<PosOrder>;

type List = Page | InfiniteData<Page>;

/** How often lists are read of which only the server knows what they show by now. */
const UNSURE_MS = 10_000;

/** Shows an order as the server has just told it, in whichever lists have it by now, and at its table. */
export function showOrder(client: QueryClient, order: PosOrder) {
  if (isOvertaken(client, order)) return;
  const lists = { queryKey: orderKeys.lists() };
  const unsure = client.getQueryCache().findAll({
    ...lists,
    predicate: ({ state, queryKey }) => isUnsure(state.data as List | undefined, queryKey, order),
  });
  showChange(client, lists, (list: List, key) => {
    const belongs = isListed(order, filtersOf(key));
    if ('pages' in list) return { ...list, pages: placeOrder(list.pages, order, belongs) };
    return placeOrder([list], order, belongs)[0] ?? list;
  });
  for (const { queryKey } of unsure) catchUp(client, queryKey, UNSURE_MS);
  seatOrder(client, order);
}

/** Whether an order may belong to a list, or leaves one of which only the first pages were read: another row moves up. */
function isUnsure(list: List | undefined, key: QueryKey, order: PosOrder) {
  const belongs = isListed(order, filtersOf(key));
  if (!list || belongs !== false) return belongs === undefined;
  const pages = 'pages' in list ? list.pages : [list];
  const hasMore = pages.slice(-1).some((last) => nextPage(last) !== undefined);
  return hasMore && pages.some(({ items }) => items.some(({ id }) => id === order.id));
}

const filtersOf = (key: QueryKey) => key.at(-1) as OrderFilters;

/** Whether a list with these filters has the order; undefined where only the server can tell. */
export function isListed(order: PosOrder, filters: OrderFilters): boolean | undefined {
  const { limit, status, open, locationId, ...others } = filters;
  const isRuledOut =
    (isSet(status) && status !== order.status) ||
    (isSet(open) && String(open) === String(isClosed(order.status))) ||
    (isSet(locationId) && locationId !== order.locationId);
  if (isRuledOut) return false;
  return Object.values(others).some(isSet) ? undefined : true;
}

const isSet = (filter: unknown) => filter !== undefined && filter !== null && filter !== '';

/** Puts an order into the pages of a list, in its new state, or takes it out of them. */
export function placeOrder(pages: Page[], order: PosOrder, belongs: boolean | undefined): Page[] {
  const known = pages.flatMap(({ items }) => items).find(({ id }) => id === order.id);
  if (!known) return belongs ? addOrder(pages, updatedOrder(known, order)) : pages;
  if (known.updatedAt > order.updatedAt) return pages;
  return pages.map((page) => ({
    ...page,
    items: page.items.flatMap((one) => {
      if (one.id !== order.id) return one;
      return belongs === false ? [] : updatedOrder(one, order);
    }),
  }));
}

/** The newest stand first. One that belongs further down than the list was read stays away. */
function addOrder(pages: Page[], order: PosOrder): Page[] {
  const isOlder = ({ createdAt }: PosOrder) => createdAt < order.createdAt;
  const target = pages.find(
    ({ items, meta }) => items.some(isOlder) || meta.page * meta.limit >= meta.total,
  );
  return pages.map((page) => {
    if (page !== target) return page;
    const newer = page.items.filter((one) => !isOlder(one));
    return { ...page, items: [...newer, order, ...page.items.filter(isOlder)] };
  });
}
