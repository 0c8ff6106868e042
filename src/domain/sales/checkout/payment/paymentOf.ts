/*
 * Turns the tender on the screen into the payment to send for a sale.
 */
import { wholePaymentId } from '../../payments/isBegunHere';
import { paymentBody, type ShownTender } from '../../payments/paymentBody';
import type { CreatePaymentDto } from '../../payments/types';
import type { PlacedSale } from '../sale-record/types';
import { whatIsCharged } from './whatIsCharged';

export function paymentOf(
  sale: PlacedSale,
  shown: ShownTender & { amount: number },
): CreatePaymentDto {
  const body = paymentBody(whatIsCharged(sale).occasion, shown);
  // The id depends on the finished body, so that has to be built first.
  return { ...body, offlineId: wholePaymentId(sale, body) };
}
