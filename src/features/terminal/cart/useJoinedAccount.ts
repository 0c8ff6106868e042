/*
 * Finds the account in the branch's open orders by the id that the cart's place holds, and gives
 * undefined while they are loading or when none matches.
 */
import { useQuery } from '@tanstack/react-query';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import type { PosOrder } from '@/domain/orders/types';
import { openOrdersQuery } from '@/domain/room/tables/tableQueries';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';

/** The account of the guests for whom the cart was opened. */
export function useJoinedAccount(): PosOrder | undefined {
  const accountId = useActiveOrderStore((cart) => cart.place.accountId);
  const { data: account } = useQuery({
    ...openOrdersQuery(useCurrentBranchId()),
    enabled: accountId !== null,
    // Orders that are already cached are searched even while the query is disabled. A null
    // accountId equals no order's id, so the result is undefined then too.
    select: (orders) => orders.find(({ id }) => id === accountId),
  });
  return account;
}
