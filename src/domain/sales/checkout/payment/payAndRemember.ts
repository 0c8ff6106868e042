import { REACHABLE_SOON_MS } from '@/core/api/isServiceReachable';
import { withinLimit } from '@/core/api/timeLimit';
import { isUnanswered } from '@/core/errors/httpStatus';
import { orderPath } from '@/domain/orders/ordersApi';
import { doubtService, isOnline } from '../../offline-queue/offlineQueue';
import { refusalOf } from '../../offline-queue/refusal';
import { mayBeThere } from '../../offline-queue/sendPayment';
import { findPayment } from '../../offline-queue/serverRecords';
import type { CreatePaymentDto } from '../../payments/types';
import type { Pay } from '../../payments/useProcessPayment';
import { isSilence } from '../offline/sellEitherWay';
import { send } from '../order/serverOrder';
import { noteSale } from '../sale-record/noteSale';
import { rememberSent } from '../sale-record/storeBeforeSending';
import type { PaymentFate, PlacedSale } from '../sale-record/types';
import { whatIsCharged } from './whatIsCharged';

/** Pays the order or a part of it. The device knows of the payment before its request leaves. */
export async function payAndRemember(sale: PlacedSale, dto: CreatePaymentDto, pay: Pay) {
  const { refuseIfPaid } = whatIsCharged(sale);
  const { orderId } = sale;
  const isFirst = sale.paymentOfflineId === null;
  noteSale(sale, 'paymentSent', dto);
  await rememberSent(sale);
  try {
    const check = refuseIfPaid && (() => refuseIfPaid(sale, dto.amount));
    await pay({ orderId, dto, check });
  } catch (error) {
    // While the customer is here, a service that is still there can say what came of it.
    if (isSilence(error)) await doubtService();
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
  const { status, conflict } = refusalOf(error);
  return status !== null && status < 500 && !mayBeThere(conflict);
}

/**
 * Looks for a payment whose request has failed: the server may have taken it all the same. While one by
 * gift card may exist, no other takes its place, because the card gives its money when it is created.
 */
export async function whatBecameOf(
  dto: CreatePaymentDto,
  orderId: string,
  error?: unknown,
): Promise<PaymentFate> {
  if (!isOnline()) return { sent: dto };
  try {
    const known = await withinLimit(findPayment(send, orderPath(orderId, 'payments'), dto), {
      // People have waited for the payment's own answer before.
      milliseconds: REACHABLE_SOON_MS,
    });
    // Found by tender and amount only, it may be a colleague's. Sent again, the server tells whose it is.
    if (known?.isSettled) return known.isCertain ? { sent: dto, isPaid: true } : { sent: dto };
    if (!known && !isUnanswered(error)) return {};
    return dto.giftCardCode ? { sent: dto } : { earlier: dto };
  } catch {
    return { sent: dto };
  }
}
