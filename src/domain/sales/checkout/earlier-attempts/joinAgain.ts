import { mapDraftItem } from '@/domain/orders/orderItems';
import { createOrder } from '@/domain/orders/ordersApi';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import { approvalHeaders } from '../../approvals/approvalQueries';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { linesSent } from '../../cart/linesLeft';
import { findRepeatedTab } from '../../requests/findRepeatedOrder';
import { passIfRefused } from '../../requests/refusal';
import { send } from '../../requests/send';
import { noteSale } from '../sale-record/noteSale';
import type { SaleProgress } from '../sale-record/types';

/**
 * Some of a cart was sent for an account and never answered, and now all of it is to go there. Only the service can tell
 * whether it has that: it gets it once more, under the same id.
 */
export async function joinAgain(earlier: SaleProgress, order: CreatePosOrderDto) {
  const { cartId: offlineId, accountAt, lines } = earlier;
  const { items, overridePriceApprovalToken } = useActiveOrderStore.getState();
  const sent = linesSent(items, lines);
  const isForSame = order.joinExisting && accountAt && accountAt.tableId === order.tableId;
  if (!isForSame || sent.length === 0) return;
  const again = { ...order, offlineId, items: sent.map(mapDraftItem) };
  const orderId = await createOrder(again, approvalHeaders(overridePriceApprovalToken)).then(
    ({ id }) => id,
    async (refusal) => {
      passIfRefused(refusal);
      return findRepeatedTab(send, refusal, { id: offlineId, order: again });
    },
  );
  if (orderId) noteSale(earlier, 'accountJoined', orderId);
}
