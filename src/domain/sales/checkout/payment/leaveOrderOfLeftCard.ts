import { fetchOrderById } from '@/domain/orders/ordersApi';
import { isCardLeft } from '../../payments/leftCards';
import { offlineIdOf } from '../../payments/ownPayments';
import { fetchPayments } from '../../payments/paymentQueries';
import type { CreatePaymentDto } from '../../payments/types';
import type { PlacedSale } from '../sale-record/types';
import { inTheWay } from './begunInTheWay';

/** Orders that could not give way: another service may take the payments all the same. */
const told = new Set<string>();

/**
 * Stops the first of several payments where a gift card has refused one that was begun for the same cart. Only for
 * `begunPaymentsCount`, by which that one takes up room: the first parts would still fit in beside it, the last one
 * would not, and the guest would have to get back what is paid by then.
 */
export async function leaveOrderOfLeftCard(sale: PlacedSale, dto: CreatePaymentDto) {
  const { orderId, isAccount, isPartPaid, hasSentCard, payment } = sale;
  const isFirstPart = !isAccount && !isPartPaid && payment !== dto;
  if (!isFirstPart || !hasSentCard || told.has(orderId)) return;
  const left = await findLeft(orderId, dto).catch(() => null);
  if (!left) return;
  told.add(orderId);
  throw await inTheWay(left.payment, { sale, dto, order: left.order, isFromHere: true });
}

async function findLeft(orderId: string, { offlineId }: CreatePaymentDto) {
  const { items } = await fetchPayments(orderId);
  const payment = items.find(
    ({ id, status }) => status === 'PENDING' && isCardLeft(id) && offlineIdOf(id) !== offlineId,
  );
  return payment ? { payment, order: await fetchOrderById(orderId) } : null;
}
