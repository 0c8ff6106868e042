import { useQuery } from '@tanstack/react-query';
import { useOfflineStatus } from '@/core/device/useOfflineStatus';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import type { PosOrder } from '@/domain/orders/types';
import { openOrdersQuery } from '@/domain/room/tables/tableQueries';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';

/**
 * The account of the guests for whom the cart was opened: the service refuses a charge beside that, and their money
 * would be on the counter by then. Without a network it is sold, and finds its place later.
 */
export function useJoinedAccount(): PosOrder | undefined {
  const accountId = useActiveOrderStore((cart) => cart.place.accountId);
  const { isOffline } = useOfflineStatus();
  const { data: account } = useQuery({
    ...openOrdersQuery(useCurrentBranchId()),
    enabled: accountId !== null,
    select: (orders) => orders.find(({ id }) => id === accountId),
  });
  return isOffline ? undefined : account;
}
