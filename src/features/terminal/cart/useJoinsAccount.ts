import { useQuery } from '@tanstack/react-query';
import { useOfflineStatus } from '@/core/device/useOfflineStatus';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { openOrdersQuery } from '@/domain/room/tables/tableQueries';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';

/**
 * Whether the cart was opened for guests who have an account: the service refuses a charge beside that, and their money
 * would be on the counter by then. Without a network it is sold, and finds its place later.
 */
export function useJoinsAccount(): boolean {
  const accountId = useActiveOrderStore((cart) => cart.place.accountId);
  const { isOffline } = useOfflineStatus();
  const { data: isOpen = false } = useQuery({
    ...openOrdersQuery(useCurrentBranchId()),
    enabled: accountId !== null,
    select: (orders) => orders.some(({ id }) => id === accountId),
  });
  return isOpen && !isOffline;
}
