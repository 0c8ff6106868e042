import type { QueryClient } from '@tanstack/react-query';
import { lookNow } from '@/core/cache/lookNow';
import { formatCLP } from '@/core/money/money';
import { showDialog } from '@/ui';
import { deliveryByOrderQuery } from './couriers/courierQueries';
import { mayGoReversed } from './online/mayGoReversed';
import { balanceDue, isClosed } from './orderActions';
import { orderQuery } from './orderQueries';
import type { PosOrder } from './types';

/**
 * Answers whether an order may be handed over. Guests at a table pay at the end, and couriers at the door; whoever has
 * come for their order leaves with it.
 */
export async function mayGoUnpaid(
  client: QueryClient,
  shown: Pick<
    PosOrder,
    'id' | 'locationId' | 'channel' | 'qrToken' | 'status' | 'diningMode' | 'total' | 'amountPaid'
  >,
  action: string,
): Promise<boolean> {
  // Many a pickup is completed as its guest takes it along.
  if (action === 'complete') return isHandedOver(client, shown) || mayGoReversed(client, shown);
  if (action !== 'deliver') return true;
  if (shown.diningMode === 'TAKEAWAY') {
    // A colleague may just have charged it.
    const { status, total, amountPaid } = (await lookNow(client, orderQuery(shown.id))) ?? shown;
    const due = balanceDue(total, amountPaid);
    if (due >= 1 && !isClosed(status)) {
      return showDialog({
        title: '¿Entregar sin cobrar?',
        message: `Faltan ${formatCLP(due)} por pagar, y el cliente se lleva el pedido.`,
        cancelLabel: 'Volver',
        confirmLabel: 'Entregar igual',
      });
    }
  }
  return mayGoReversed(client, shown);
}

/** The service may leave an order as it was before a courier's trip. */
const isHandedOver = (client: QueryClient, { id, status }: Pick<PosOrder, 'id' | 'status'>) =>
  status === 'DELIVERED' ||
  client.getQueryData(deliveryByOrderQuery(id).queryKey)?.status === 'DELIVERED';
