import { useQuery } from '@tanstack/react-query';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { plainText } from '@/core/text/plainText';
import { useLiveRefetch } from '@/domain/live/realtime/useLiveRefetch';
import { canAddItems } from '@/domain/orders/orderActions';
import { isOnlineOriginChannel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { owedOrders } from '@/domain/room/tables/accountTotal';
import { openOrdersQuery } from '@/domain/room/tables/tableQueries';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { useDividedIds } from '@/domain/sales/order-splits/splitQueries';

const NONE: readonly PosOrder[] = [];

/**
 * The unpaid accounts of this branch under the name that the cart's would have. The terminal follows them all anyway,
 * so that nobody waits for them. Those of the cart's own table are asked for where it is saved.
 */
export function useNamesakes() {
  const branchId = useCurrentBranchId();
  const live = useLiveRefetch();
  const { data: orders = NONE } = useQuery({ ...openOrdersQuery(branchId), ...live });
  const name = useActiveOrderStore(({ orderName }) => plainText(orderName ?? ''));
  const tableId = useActiveOrderStore(({ place }) => place.tableId);
  const isNamesake = (order: PosOrder) =>
    plainText(order.orderName ?? '') === name &&
    !isOnlineOriginChannel(order.channel) &&
    !order.status.startsWith('AWAITING') &&
    (order.tableId === null || order.tableId !== tableId);
  const accounts = name ? owedOrders(orders.filter(isNamesake)) : NONE;
  const dividedIds = useDividedIds(accounts.map(({ id }) => id));
  const isOpen = ({ id, status }: PosOrder) => canAddItems(status) && !dividedIds.has(id);
  return {
    /** They can take what is in the cart. */
    open: accounts.filter(isOpen),
    /** They were handed over, or are divided. */
    closed: accounts.filter((account) => !isOpen(account)),
  };
}
