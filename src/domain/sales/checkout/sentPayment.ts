import { isUnanswered } from '@/core/errors/httpStatus';
import { orderPath } from '@/domain/orders/ordersApi';
import { refusalOf } from '../offline-queue/refusal';
import { findPayment } from '../offline-queue/serverRecords';
import type { CreatePaymentDto } from '../payments/types';
import { noteSale } from './noteSale';
import type { PreparedOrder } from './prepareOrder';
import { rememberSent } from './saleProgress';
import { send } from './serverOrder';
import type { PaymentFate } from './types';

/** Pays the order or a part of it. Whatever becomes of the answer, the device knows what has left it. */
export async function payAndRemember(
  { sale, orderId }: Pick<PreparedOrder, 'sale' | 'orderId'>,
  dto: CreatePaymentDto,
  pay: (payment: { orderId: string; dto: CreatePaymentDto }) => Promise<unknown>,
) {
  const isFirst = sale.paymentOfflineId === null;
  noteSale(sale, 'paymentSent', dto);
  await rememberSent(sale);
  try {
    await pay({ orderId, dto });
  } catch (error) {
    if (isFirst && isRefused(error)) noteSale(sale, 'paymentRefused');
    if (dto.giftCardCode) {
      const { sent, isPaid = false } = await whatBecameOf(dto, orderId, error);
      if (!sent || isPaid) noteSale(sale, 'giftCardSettled');
      // It was to pay everything.
      if (isPaid && sale.payment === dto) noteSale(sale, 'paid');
    }
    throw error;
  }
  if (dto.giftCardCode) noteSale(sale, 'giftCardSettled');
}

/** The server has heard of the payment and taken nothing. */
function isRefused(error: unknown) {
  const { status, isOutage, conflict } = refusalOf(error);
  return status !== null && status < 500 && !isOutage && !conflict;
}

/**
 * After a failure the money may be in all the same. A gift card's payment stays what it is once it is
 * created, or perhaps on its way.
 */
export async function whatBecameOf(
  dto: CreatePaymentDto,
  orderId: string,
  error?: unknown,
): Promise<PaymentFate> {
  try {
    const known = await findPayment(send, orderPath(orderId, 'payments'), dto);
    // One that only looks like it may be a colleague's: sent again, the server tells.
    if (known?.isSettled) return known.isCertain ? { sent: dto, isPaid: true } : { sent: dto };
    if (!known && !isUnanswered(error)) return {};
    return dto.giftCardCode ? { sent: dto } : { earlier: dto };
  } catch {
    return { sent: dto };
  }
}
