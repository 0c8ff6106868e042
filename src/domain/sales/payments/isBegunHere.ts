import { offlineIdOf } from './ownPayments';
import { paymentOfflineId } from './paymentBody';
import { detailsOf } from './tender/paymentDetails';
import type { CreatePaymentDto, OrderPayment } from './types';

type SentSale = { orderId: string; cartId: string };

/** By which the service knows the payment of everything. A colleague's of the same order is another one. */
export const wholePaymentId = (
  { orderId, cartId }: SentSale,
  payment: Omit<CreatePaymentDto, 'offlineId'>,
) => paymentOfflineId(orderId, `pay-${cartId}`, payment);

/**
 * Whether a payment of a sale is from this device, which doesn't know its id where the answer was lost. `sent` are
 * others that it has sent for the sale.
 */
export function isBegunHere(
  payment: OrderPayment,
  sale: SentSale,
  sent: readonly Pick<CreatePaymentDto, 'offlineId'>[],
): boolean {
  const { id, offlineId, paymentMethodId, amount, tip = 0 } = payment;
  if (offlineIdOf(id)) return true;
  if (!offlineId) return false;
  const sums = { amount: Number(amount), tip: Number(tip) };
  const whole = wholePaymentId(sale, { ...detailsOf(payment), paymentMethodId, ...sums });
  return whole === offlineId || sent.some((one) => one.offlineId === offlineId);
}
