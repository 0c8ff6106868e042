import { BRANCH_HEADER } from '@/core/api/apiClient';
import { followNotice } from '@/core/cache/followNotice';
import { mayPassLater } from '@/core/errors/failedWrite';
import { addToast, dismissNotice } from '@/core/notices/addToast';
import { runMutation } from '@/core/writes/runMutation';
import { isClosed } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import { orderQuery, transitionMutation } from '@/domain/orders/orderQueries';
import type { PosOrder } from '@/domain/orders/types';

/**
 * Cancels the unpaid order of a cart that was emptied or became another one. Once the kitchen has begun with it,
 * that takes more rights than selling does: whoever stands there hears of what stays open.
 */
export async function cancelUnsold(order: PosOrder, reason: string) {
  // Whoever sells the cart now may do so in another branch.
  const headers = { [BRANCH_HEADER]: order.locationId };
  try {
    await runMutation(transitionMutation, { id: order.id, action: 'cancel', reason, headers });
  } catch (error) {
    if (mayPassLater(error)) throw error;
    tellStillOpen(order, 'No se pudo anular. Hacelo en Pedidos, o pedile a un encargado.');
  }
}

/** Until it is cancelled or charged, on whichever device. */
export function tellStillOpen(order: PosOrder, description: string, dedupeKey?: string) {
  const notice = addToast({
    title: `La orden ${orderLabel(order)} sigue abierta`,
    description,
    color: 'warning',
    timeout: 0,
    dedupeKey,
  });
  followNotice(notice, orderQuery(order.id), ({ status }) => {
    if (isClosed(status)) dismissNotice(notice);
  });
}
