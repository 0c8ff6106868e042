import { useCan } from '@/core/permissions/grants';
import { canAddItems } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import { isLive } from '@/domain/sales/order-splits/splitPayments';
import { useOrderSplits } from '@/domain/sales/order-splits/splitQueries';
import { buildTableActions } from './buildTableActions';
import type { TableActionSheetProps } from './TableActionSheetProps';

/** The server refuses products for an order that is divided. One that was served gets another one beside it. */
function useCanAddRound([order, ...others]: readonly PosOrder[]) {
  const isOnlyOne = others.length === 0;
  const { data: parts } = useOrderSplits(isOnlyOne && order ? order.id : '');
  // Several lead to the account, where each says so itself.
  if (!order || !isOnlyOne) return true;
  return !canAddItems(order.status) || (parts !== undefined && !parts.some(isLive));
}

/** What the user may do with the table as it is. */
export function useTableActions({
  openCount,
  openOrders,
  canManage,
  secondaries,
  mergeTargets,
}: TableActionSheetProps) {
  const canReserve = useCan('RESERVATION_CREATE');
  const canSeeQr = useCan('WEBSITE_VIEW');
  return buildTableActions({
    openCount,
    canAddRound: useCanAddRound(openOrders),
    canManage,
    canReserve,
    canSeeQr,
    secondaryCount: secondaries.length,
    mergeTargetCount: mergeTargets.length,
  });
}
