import { withOrderNote } from '@/domain/orders/dishWishes';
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
 * Only for `joinsOpenOrders`: some of a cart was sent for an account and never answered, and its table is still the
 * same. Only the service can tell whether it has that: it gets it once more, under the same id.
 */
export async function joinAgain(earlier: SaleProgress, order: CreatePosOrderDto) {
  const { cartId: offlineId, accountAt, lines } = earlier;
  const cart = useActiveOrderStore.getState();
  const sent = linesSent(cart.items, lines);
  if (!accountAt || accountAt.tableId !== order.tableId || sent.length === 0) return;
  const items = sent.map((line) => mapDraftItem(withOrderNote(line, cart.notes)));
  const again: CreatePosOrderDto = { ...order, joinExisting: true, offlineId, items };
  const orderId = await createOrder(again, approvalHeaders(cart.overridePriceApprovalToken)).then(
    ({ id }) => id,
    async (refusal) => {
      passIfRefused(refusal);
      const wanted = { id: offlineId, order: again, sentAt: accountAt.since };
      return findRepeatedTab(send, refusal, wanted);
    },
  );
  if (!orderId) return;
  noteSale(earlier, orderId === offlineId ? 'accountPresumed' : 'accountJoined', orderId);
}
