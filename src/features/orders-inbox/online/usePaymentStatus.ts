import type { OnlineOrder } from '@/domain/orders/online/types';
import { isCompletable } from '@/domain/orders/orderActions';
import { useOrder } from '@/domain/orders/orderQueries';

/** What was charged or given back at the till is on the sale alone. */
export function usePaymentStatus({ paymentStatus, convertedToPosOrderId }: OnlineOrder) {
  const { data: sale } = useOrder(convertedToPosOrderId);
  if (sale?.status === 'REFUNDED') return 'REFUNDED';
  const isSettled = sale !== undefined && isCompletable(sale.total, sale.amountPaid);
  return paymentStatus === 'UNPAID' && isSettled ? 'PAID' : paymentStatus;
}
