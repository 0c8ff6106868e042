import type { QueryClient } from '@tanstack/react-query';
import { tableKeys } from '@/core/cache/queryKeys';
import { serviceNow } from '@/core/dates/serviceClock';
import { knownBranchSettings } from '@/domain/branches/branchQueries';
import { isWholeOnlineOrder } from '@/domain/orders/online/showOnlineOrder';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { wouldAutoAccept } from '@/domain/orders/online/wouldAutoAccept';
import { isOnlineOriginChannel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';

/** A branch accepts an order right after it has told of it. */
const ACCEPTED_BY_MS = 2000;

/**
 * What a branch accepts by itself is a sale that no event may tell of: its kitchen cooks, and the table of its guests
 * looks free. `look` reads what is open.
 */
export function awaitWebSales(client: QueryClient, branchId: string, look: () => void) {
  const timers = new Set<ReturnType<typeof setTimeout>>();

  function mayBeAccepted(order: OnlineOrder) {
    const settings = knownBranchSettings(client, branchId);
    return !settings || wouldAutoAccept(order, settings, serviceNow());
  }

  const isTold = ({ createdAt }: OnlineOrder) =>
    client
      .getQueryData<PosOrder[]>(tableKeys.openOrders(branchId))
      ?.some((sale) => isOnlineOriginChannel(sale.channel) && sale.createdAt >= createdAt);

  return {
    hear(payload: unknown) {
      if (!isWholeOnlineOrder(payload) || payload.branchId !== branchId) return;
      if (!mayBeAccepted(payload)) return;
      timers.add(setTimeout(() => isTold(payload) || look(), ACCEPTED_BY_MS));
    },
    stop() {
      for (const timer of timers) clearTimeout(timer);
    },
  };
}
