import { toDecimal } from '@/core/money/money';
import { derivePaymentOfflineId } from '@/core/offline-ids/offlineIds';
import { balanceDue } from '@/domain/orders/orderActions';
import type { PosOrder } from '@/domain/orders/types';
import type { QueuedPayment } from '../../payments/types';
import { refusalOf } from '../../requests/refusal';
import { type SendRequest, sumPaidElsewhere } from '../../requests/serverRecords';

/**
 * While a payment waited, a colleague may have charged a part of its order, or taken a dish off it. The order
 * gets what it still asks for. What is too much never goes there: people give it back, or keep it in the till.
 */
export async function splitExcess(
  request: SendRequest,
  orderPath: string,
  payment: QueuedPayment,
  refusal: unknown,
): Promise<QueuedPayment[]> {
  if (refusalOf(refusal).conflict !== 'POS_PAYMENT_OVERPAY') throw refusal;
  const { total, amountPaid } = (await request(orderPath, 'GET')) as PosOrder;
  const due = balanceDue(total, amountPaid);
  if (!(due >= 1 && due < payment.amount)) throw refusal;
  const paidElsewhere = await sumPaidElsewhere(request, `${orderPath}/payments`);
  // What was handed over is more than either part.
  const { offlineId, amountTendered, ...known } = payment;
  const { tip, insteadOf, ...excess } = known;
  return [
    { ...known, amount: due, offlineId: derivePaymentOfflineId(offlineId, `due ${due}`) },
    {
      ...excess,
      amount: toDecimal(payment.amount).minus(due).toNumber(),
      offlineId: derivePaymentOfflineId(offlineId, `excess ${due}`),
      paidElsewhere,
    },
  ];
}
