import { useQuery } from '@tanstack/react-query';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useWhetherElsewhere } from '@/core/session/useIsElsewhere';
import { plainText } from '@/core/text/plainText';
import { useLiveRefetch } from '@/domain/live/realtime/useLiveRefetch';
import { canAddItems } from '@/domain/orders/orderActions';
import { isOnlineOriginChannel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { owedOrders } from '@/domain/room/tables/accountTotal';
import { openOrdersQuery } from '@/domain/room/tables/tableQueries';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import { useOfflineSales } from '@/domain/sales/offline-queue/decisions/useOfflineSales';
import { useDividedIds } from '@/domain/sales/order-splits/splitQueries';

const NONE: readonly PosOrder[] = [];

/** In a hurry, "Pancho 2" is typed as "pancho2". */
const nameIn = (text: string | null | undefined) => plainText(text ?? '').replace(/\s/g, '');

const byAge = (one: PosOrder, other: PosOrder) => one.createdAt.localeCompare(other.createdAt);

/**
 * The unpaid accounts of this branch under the name that the cart's would have. The terminal follows them all anyway,
 * so that nobody waits for them. Those of the cart's own table are asked for where it is saved.
 */
export function useNamesakes() {
  const branchId = useCurrentBranchId();
  const live = useLiveRefetch();
  const { data: orders = NONE } = useQuery({ ...openOrdersQuery(branchId), ...live });
  const name = useActiveOrderStore(({ orderName }) => nameIn(orderName));
  // One that joins an account has its table, and people still see what they have chosen from.
  const tableId = useActiveOrderStore((cart) => (cart.attachedOrder ? null : cart.place.tableId));
  const cartId = useActiveOrderStore(({ committedOfflineId }) => committedOfflineId);
  const { sales } = useOfflineSales();
  const isElsewhere = useWhetherElsewhere();
  const isNamesake = (order: PosOrder) =>
    nameIn(order.orderName) === name &&
    !isOnlineOriginChannel(order.channel) &&
    !order.status.startsWith('AWAITING') &&
    (order.tableId == null || order.tableId !== tableId);
  const isUnsentNamesake = (sale: OfflineSale) =>
    sale.unpaid !== undefined &&
    nameIn(sale.customer) === name &&
    !isElsewhere(sale.branchId) &&
    (!sale.tableId || sale.tableId !== tableId) &&
    sale.key !== cartId;
  // The list has new ones first until it is read again, which would change places under a finger.
  const accounts = name ? owedOrders(orders.filter(isNamesake)).sort(byAge) : NONE;
  const dividedIds = useDividedIds(accounts.map(({ id }) => id));
  const isOpen = ({ id, status }: PosOrder) => canAddItems(status) && !dividedIds.has(id);
  return {
    /** They can take what is in the cart. */
    open: accounts.filter(isOpen),
    /** They were handed over, or are divided. */
    closed: accounts.filter((account) => !isOpen(account)),
    /** The service doesn't have them yet. */
    unsent: name ? sales.filter(isUnsentNamesake) : [],
  };
}
