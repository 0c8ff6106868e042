import { toDecimal } from '@/core/money/money';
import type { PosOrder } from '@/domain/orders/types';
import { isTakenOff } from '../../requests/isTakenOff';
import { refusalOf } from '../../requests/refusal';
import type { SendRequest } from '../../requests/serverRecords';
import type { QueuedAdjustment, QueuedSale } from '../storage/queuedSale';
import { discountOf } from '../why-it-waits/unpaidOrder';

/** Takes the discount of a sale off its order, or adds a surcharge. Passes where the order has that already. */
export async function adjustOrder(
  request: SendRequest,
  sale: QueuedSale,
  adjustment: QueuedAdjustment,
) {
  const path = `pos-orders/${sale.orderId}`;
  const send = (sent: QueuedAdjustment) => request(`${path}/adjustments`, 'POST', sent);
  await send(adjustment).catch(async (error) => {
    const { conflict, code, isRepeated } = refusalOf(error);
    // Whether a closed order has been paid is found out with its payments.
    if (conflict === 'POS_ORDER_CLOSED' || isRepeated) return;
    if (adjustment.type !== 'DISCOUNT') throw error;
    if (code === 'ADJUSTMENT_EXCEEDS_TOTAL') {
      // Its dishes cost less by now.
      const { subtotal, discountTotal } = (await request(path, 'GET')) as PosOrder;
      const left = toDecimal(Number(subtotal)).minus(Number(discountTotal)).toNumber();
      if (left > 0) await send({ ...adjustment, mode: 'FIXED', value: left });
      return;
    }
    const asked = { before: sale.takenOff ?? 0, amount: discountOf(sale) };
    if (!(await isTakenOff(request, error, sale.orderId ?? '', asked))) throw error;
  });
}
