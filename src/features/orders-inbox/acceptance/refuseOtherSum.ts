import type { QueryClient } from '@tanstack/react-query';
import { readNow } from '@/core/cache/readNow';
import { formatCLP } from '@/core/money/money';
import { onlineOrderQuery } from '@/domain/orders/online/onlineOrderQueries';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { isSameSum } from '@/domain/sales/checkout/payment/refuseOtherTotal';

/** It comes to another sum than the one that was on the screen. */
export class ChangedOrder extends Error {
  constructor(
    readonly order: OnlineOrder,
    shown: OnlineOrder['total'],
  ) {
    super(
      `El pedido cambió: ahora son ${formatCLP(order.total)} y en pantalla eran ${formatCLP(shown)}. Revisalo antes de seguir.`,
    );
  }
}

/** The service books whatever the order comes to, and until it is a sale its customer may add to it. */
export async function refuseOtherSum(client: QueryClient, { id, total }: OnlineOrder) {
  const order = await readNow(client, onlineOrderQuery(id));
  if (order.convertedToPosOrderId || isSameSum(Number(order.total), Number(total))) return;
  throw new ChangedOrder(order, total);
}
