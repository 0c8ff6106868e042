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
  const asked = { before: sale.takenOff ?? 0, amount: discountOf(sale) };
  const send = (sent: QueuedAdjustment) => request(`${path}/adjustments`, 'POST', sent);
  async function passIfThere(refusal: unknown) {
    const { conflict, isRepeated } = refusalOf(refusal);
    // Whether a closed order has been paid is found out with its payments.
    if (conflict === 'POS_ORDER_CLOSED' || isRepeated) return;
    if (adjustment.type !== 'DISCOUNT') throw refusal;
    if (!(await isTakenOff(request, refusal, sale.orderId ?? '', asked))) throw refusal;
  }
  await send(adjustment)
    .catch(passIfThere)
    .catch(async (refusal) => {
      if (refusalOf(refusal).code !== 'ADJUSTMENT_EXCEEDS_TOTAL') throw refusal;
      // Its dishes cost less by now.
      const { subtotal, discountTotal } = (await request(path, 'GET')) as PosOrder;
      const left = toDecimal(Number(subtotal)).minus(Number(discountTotal)).toNumber();
      if (left > 0) await send({ ...adjustment, mode: 'FIXED', value: left }).catch(passIfThere);
    });
}
