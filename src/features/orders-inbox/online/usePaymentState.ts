import { formatCLP } from '@/core/money/money';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { dueOf, isChargeable, isCompletable } from '@/domain/orders/orderActions';
import { useOrder } from '@/domain/orders/orderQueries';
import { paymentStatusLabel } from './paymentStatusLabel';

/** What was charged, added or given back at the till is on the sale alone. */
export function usePaymentState({ paymentStatus, convertedToPosOrderId }: OnlineOrder) {
  const { data: sale } = useOrder(convertedToPosOrderId);
  if (sale?.status === 'REFUNDED') return stateOf('REFUNDED');
  if (!sale) return stateOf(paymentStatus);
  const { status, total, amountPaid } = sale;
  if (Number(amountPaid ?? 0) > 0 && isChargeable(status, total, amountPaid)) {
    return { isPaid: false, label: `Faltan ${formatCLP(dueOf(sale))}` };
  }
  // Some of its money may have gone back since.
  const isSettled = status === 'COMPLETED' || isCompletable(total, amountPaid);
  return stateOf(paymentStatus !== 'REFUNDED' && isSettled ? 'PAID' : paymentStatus);
}

const stateOf = (status: OnlineOrder['paymentStatus']) => ({
  isPaid: status === 'PAID',
  label: paymentStatusLabel(status),
});
