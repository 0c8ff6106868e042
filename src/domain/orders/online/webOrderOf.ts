import { type QueryClient, type QueryKey, queryOptions } from '@tanstack/react-query';
import { ApiError } from '@/core/api/apiError';
import { catchUp } from '@/core/cache/catchUp';
import { orderKeys, sessionKeys, tableKeys } from '@/core/cache/queryKeys';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { unlessMissing } from '@/core/errors/unlessMissing';
import { hasPermission } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { isOnlineOriginChannel } from '../orderLabels';
import type { PosOrder } from '../types';
import { fetchOnlineOrder, fetchOnlineOrderByToken, onlineOrdersQuery } from './onlineOrderQueries';
import { listedOrderOf, showOnlineOrder } from './showOnlineOrder';
import type { OnlineOrder } from './types';

const FRESH_MS = 60_000;

/** Wherever sales are listed: no event tells of them what was paid on the web. */
export function readSalesAgain(client: QueryClient, sales: QueryKey = orderKeys.lists()) {
  for (const family of [sales, tableKeys.allOpenOrders(), sessionKeys.allOpenOrders()]) {
    catchUp(client, family);
  }
}

/** Sales that were looked for since they came up: an older list can't have them. */
const lookedFor = new Set<string>();

type WebSale = Pick<PosOrder, 'id' | 'locationId' | 'channel' | 'qrToken'>;

/**
 * The web order that a sale was. Sales don't name it: it is looked for in the lists that events keep up to date, and
 * among the latest of its branch. Whoever may not see those, and who asks for an older one, finds it by its code, as if
 * the guest had shown it.
 */
export async function webOrderOf(
  client: QueryClient,
  { id, locationId, channel, qrToken }: WebSale,
  /** As it is at this moment. */
  { isReadNow }: { isReadNow: boolean },
) {
  if (!isOnlineOriginChannel(channel)) return null;
  const listed = listedOrderOf(client, id);
  if (listed) {
    if (!isReadNow) return listed;
    // Apart from its page: whoever leaves that would end the reading with what was known before.
    const order = await client.fetchQuery(nowQuery(listed.id));
    // Only news: each change puts off the next reading of the lists.
    if (order.paymentStatus !== listed.paymentStatus) {
      showOnlineOrder(client, order);
      // An event that comes later finds nothing new.
      readSalesAgain(client);
    }
    return order;
  }
  const { permissions, activeBranchId } = useCurrentUserStore.getState();
  const maySee = hasPermission(permissions, 'ONLINE_ORDER_VIEW', activeBranchId);
  if (maySee) {
    const mayBeNew = isReadNow || !lookedFor.has(id);
    const latest = onlineOrdersQuery({ limit: 100, branchId: locationId });
    await client.fetchQuery({ ...latest, staleTime: mayBeNew ? 0 : FRESH_MS });
    lookedFor.add(id);
    const found = listedOrderOf(client, id);
    if (found) return found;
  }
  if (!qrToken) return null;
  const code = { ...codeQuery(qrToken), staleTime: isReadNow ? 0 : FRESH_MS };
  const { isRefused, order } = await client.fetchQuery(code);
  if (isRefused) throw new ApiError(403, { message: 'Its web order is for others to see' });
  return order?.convertedToPosOrderId === id ? order : null;
}

/** Has a key of its own, and is tried again like all that is read. */
const nowQuery = (id: string) =>
  queryOptions({
    queryKey: ['web-order-now', id],
    queryFn: () => fetchOnlineOrder(id),
    staleTime: 0,
  });

type Found = { isRefused: boolean; order: OnlineOrder | null };

/** Kept, also where it is refused: lists have many such sales, and are read all the time. */
const codeQuery = (token: string) =>
  queryOptions({
    queryKey: ['web-order-of-sale', token],
    queryFn: (): Promise<Found> =>
      unlessMissing(fetchOnlineOrderByToken(token)).then(
        (order) => ({ isRefused: false, order }),
        (error: unknown) => {
          if (httpStatusOf(error) === 403) return { isRefused: true, order: null };
          throw error;
        },
      ),
  });
