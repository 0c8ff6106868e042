import type { QueryClient } from '@tanstack/react-query';
import { catchUp, checkLater } from '@/core/cache/catchUp';
import { FAMILIES_FOR_PEOPLE, orderKeys, sessionKeys, tableKeys } from '@/core/cache/queryKeys';
import { FOLLOWED_CHECK_MS } from '@/core/config/constants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { followStock } from '@/domain/catalog/availability/availabilityQueries';
import { isOvertaken } from '@/domain/orders/isOvertaken';
import { isWholeOrder } from '@/domain/orders/isWholeOrder';
import { ooKeys } from '@/domain/orders/online/onlineOrderQueries';
import { countWebPayments, withWebPayment } from '@/domain/orders/online/paidOnWeb';
import { followSales } from '@/domain/orders/online/showOnlineOrder';
import { isOnlineOriginChannel } from '@/domain/orders/orderLabels';
import { patchOrderDetailFromList } from '@/domain/orders/orderQueries';
import { showOrder } from '@/domain/orders/showOrder';
import type { PosOrder } from '@/domain/orders/types';

/** One order makes several events, and screens are drawn once for all of them. */
const MOMENT_MS = 250;
/** How often lists are read while events tell all that changes. */
const CHECKED_EACH_MS = [
  [orderKeys.lists(), FOLLOWED_CHECK_MS],
  [tableKeys.allOpenOrders(), FOLLOWED_CHECK_MS],
  // No event tells that a colleague keeps a table for somebody, or joins it to another one.
  [tableKeys.list(), 30_000],
  [tableKeys.visits(), 10_000],
] as const;

/** Brings orders and tables up to date with the events of a moment. */
export function followOrders(client: QueryClient) {
  const told = new Map<string, PosOrder>();
  /** Orders that an event only named, or undefined for one that names none. */
  const named = new Set<unknown>();
  let timer: ReturnType<typeof setTimeout> | undefined;

  function show() {
    timer = undefined;
    const orders = [...told.values()];
    const isAllTold = [...named].every((id) => told.has(String(id)));
    told.clear();
    named.clear();
    for (const order of orders) showOrder(client, order);
    for (const [family, pause] of CHECKED_EACH_MS) {
      if (isAllTold) checkLater(client, family, pause);
      else catchUp(client, family);
    }
    const { activeBranchId } = useCurrentUserStore.getState();
    // Each branch has web orders of its own, while all hear of every sale.
    const fromOutside = orders.filter(
      ({ channel, locationId }) =>
        isOnlineOriginChannel(channel) && locationId === (activeBranchId ?? locationId),
    );
    followSales(
      client,
      fromOutside.map(({ id }) => id),
    );
    void showWebPayments(client, fromOutside);
    // Whoever closes a till waits for the last account to be paid.
    catchUp(client, sessionKeys.allOpenOrders());
    followStock(client);
  }

  return {
    /** An event with a whole order, a part of one, the id of one, or nothing. */
    hear(payload?: unknown) {
      if (isWholeOrder(payload)) {
        if (isOvertaken(client, payload)) return;
        told.set(payload.id, payload);
        // Only a reading tells then whether a new one was paid on the web.
        if (payload.amountPaid === undefined && isOnlineOriginChannel(payload.channel)) {
          named.add(undefined);
        }
      } else named.add((payload as { orderId?: unknown } | undefined)?.orderId);
      if (hasId(payload)) patchOrderDetailFromList(client, payload);
      timer ??= setTimeout(show, MOMENT_MS);
    },
    /**
     * Somebody looks at the app again, which may have slept through events. Android holds timers back until then, and
     * what was heard before would bring back what was paid since.
     */
    lookAgain() {
      const type = timer ? 'all' : 'inactive';
      if (timer) catchUp(client, ooKeys.all);
      clearTimeout(timer);
      timer = undefined;
      told.clear();
      named.clear();
      for (const queryKey of FAMILIES_FOR_PEOPLE) {
        void client.invalidateQueries({ queryKey, type, refetchType: 'none' });
        const shown = { queryKey, type: 'active', stale: true } as const;
        void client.refetchQueries(shown, { cancelRefetch: false });
      }
    },
    stop: () => clearTimeout(timer),
  };
}

/** Their guests may have paid on the web, which no event about a sale tells. */
async function showWebPayments(client: QueryClient, orders: readonly PosOrder[]) {
  const shown = orders.map(withWebPayment);
  const counted = await countWebPayments(orders, 'events');
  for (const [place, order] of orders.entries()) {
    // A later event may have told of the same moment.
    if (counted[place]?.amountPaid !== shown[place]?.amountPaid) showOrder(client, order);
  }
}

const hasId = (value: unknown): value is { id: string } =>
  typeof (value as { id?: unknown } | null | undefined)?.id === 'string';
