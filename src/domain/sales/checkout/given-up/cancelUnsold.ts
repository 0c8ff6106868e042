import { BRANCH_HEADER } from '@/core/api/apiClient';
import { followNotice } from '@/core/cache/followNotice';
import { mayPassLater } from '@/core/errors/failedWrite';
import { type AddToastOptions, addToast, dismissNotice } from '@/core/notices/addToast';
import { isElsewhere } from '@/core/session/useIsElsewhere';
import { runMutation } from '@/core/writes/runMutation';
import { isClosed } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import { orderQuery, transitionMutation } from '@/domain/orders/orderQueries';
import type { PosOrder } from '@/domain/orders/types';
import { askToVoid } from './orderToVoid';

/**
 * Cancels the unpaid order of a cart that was emptied or became another one. Once the kitchen has begun with it,
 * that takes more rights than selling does: whoever stands there hears of what stays open.
 */
export async function cancelUnsold(
  order: PosOrder,
  reason: string,
  /** Answers whether something else has become of it. */
  orElse?: () => Promise<boolean>,
) {
  // Whoever sells the cart now may do so in another branch.
  const headers = { [BRANCH_HEADER]: order.locationId };
  try {
    await runMutation(transitionMutation, { id: order.id, action: 'cancel', reason, headers });
  } catch (error) {
    if (mayPassLater(error)) throw error;
    if (await orElse?.()) return;
    const label = orderLabel(order);
    tellStillOpen(
      order,
      'No se pudo anular. Puede hacerlo un encargado con su PIN, o desde Pedidos.',
      {
        action: { label: 'Anular', onPress: () => askToVoid({ id: order.id, label }) },
      },
    );
  }
}

/** What a courier has, or has delivered, isn't cancelled for a cart. */
export function tellWithCourier(order: PosOrder) {
  // Here, its number may be that of somebody else's order.
  const place = isElsewhere(order.locationId) ? 'los Pedidos de su sucursal' : 'Pedidos';
  tellStillOpen(order, `Ya la tiene un repartidor. Si no sirve, anulala en ${place}.`, {
    dedupeKey: `with courier ${order.id}`,
  });
}

/** Until it is cancelled or charged, on whichever device. */
export function tellStillOpen(
  order: PosOrder,
  description: string,
  more: Pick<AddToastOptions, 'dedupeKey' | 'action'> = {},
) {
  const notice = addToast({
    title: `La orden ${orderLabel(order)} sigue abierta`,
    description,
    color: 'warning',
    timeout: 0,
    ...more,
  });
  followNotice(notice, orderQuery(order.id), ({ status }) => {
    if (isClosed(status)) dismissNotice(notice);
  });
}
