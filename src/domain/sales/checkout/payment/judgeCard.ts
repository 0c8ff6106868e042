import { refuseUselessCard } from '@/domain/guests/gift-cards/refuseUselessCard';
import { orderPath } from '@/domain/orders/ordersApi';
import type { CreatePaymentDto } from '../../payments/types';
import { send } from '../../requests/send';
import { findPayment } from '../../requests/serverRecords';

/** Before anything is begun with a gift card. */
export async function judgeCard(
  orderId: string,
  payment: CreatePaymentDto & { giftCardCode: string },
): Promise<void> {
  await refuseUselessCard(payment).catch(async (refusal: unknown) => {
    // An earlier try may have emptied it. Sent again, the service tells whether that was this payment.
    const known = await findPayment(send, orderPath(orderId, 'payments'), payment);
    if (!known) throw refusal;
  });
}
