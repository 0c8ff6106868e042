import { REACHABLE_SOON_MS } from '@/core/api/isServiceReachable';
import { withinLimit } from '@/core/api/timeLimit';
import { mayBeDone } from '@/core/errors/failedWrite';
import { orderPath } from '@/domain/orders/ordersApi';
import { isOnline } from '../../offline-queue/sending/offlineQueue';
import { isCardLeft } from '../../payments/leftCards';
import type { CreatePaymentDto } from '../../payments/types';
import { refusalOf } from '../../requests/refusal';
import { send } from '../../requests/send';
import { findPayment } from '../../requests/serverRecords';
import type { PaymentFate } from '../sale-record/types';

/**
 * Looks for a payment whose request has failed: the server may have taken it all the same. While one by
 * gift card may exist, no other takes its place, because the card may have given its money when it was
 * created. Once the card has refused it, it has given nothing.
 */
export async function whatBecameOf(
  dto: CreatePaymentDto,
  orderId: string,
  error?: unknown,
): Promise<PaymentFate> {
  if (refusalOf(error).isByCard) return {};
  if (!isOnline()) return { sent: dto };
  try {
    const known = await withinLimit(findPayment(send, orderPath(orderId, 'payments'), dto), {
      // People have waited for the payment's own answer before.
      milliseconds: REACHABLE_SOON_MS,
    });
    // Found by tender and amount only, it may be a colleague's. Sent again, the server tells whose it is.
    if (known?.isSettled) return known.isCertain ? { sent: dto, isPaid: true } : { sent: dto };
    if (known ? isCardLeft(known.id) : !mayBeDone(error)) return {};
    return dto.giftCardCode ? { sent: dto } : { earlier: dto };
  } catch {
    return { sent: dto };
  }
}
