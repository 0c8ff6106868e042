import { toDecimal } from '@/core/money/money';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import type { ShownTender } from '../../payments/paymentBody';
import { isSameSum } from '../payment/refuseOtherTotal';
import type { SaleProgress } from '../sale-record/types';
import { isSentAgain } from './unansweredPayment';

export type SurchargedTender = ShownTender & { surcharge: number };

const UNKNOWN = { due: null, dueWithoutSurcharge: null };

/**
 * What is left to pay with the tenders' surcharge, where the server has said that before the network went
 * away. Its order may bear the surcharge of a tender that is not used after all.
 */
export function dueOffline(sale: SaleProgress, surcharge: number, plainMethodId?: string) {
  const { hasSurcharge, hasDiscount, isPartPaid } = sale;
  // What was read before the cart's discount is no longer due.
  const isOutdated = !hasDiscount && useActiveOrderStore.getState().discount !== null;
  const { due, dueWithoutSurcharge: base } = isOutdated ? UNKNOWN : sale;
  // The order bears what these tenders cost.
  const isAsBefore =
    due !== null && base !== null && isSameSum(due, toDecimal(base).plus(surcharge).toNumber());
  const isReplaced =
    hasSurcharge && !isAsBefore && plainMethodId !== undefined && (base !== null || due === null);
  const known = isReplaced ? base : due;
  // It can't be replaced, so it is part of what is due.
  const isThere = hasSurcharge && !isReplaced && (due !== null || isPartPaid);
  const added = isThere ? 0 : surcharge;
  return {
    due: known === null ? null : toDecimal(known).plus(added).toNumber(),
    surcharge: added,
    ...(isReplaced && { plainMethodId }),
  };
}

/**
 * What a sale comes to without network. While a payment has no answer, the customer owes what it was sent
 * with, and nothing else.
 */
export function offlineTotal(sale: SaleProgress, tender: SurchargedTender, plainMethodId?: string) {
  // Without the server, nobody else rounds it.
  const surcharge = toDecimal(tender.surcharge).round().toNumber();
  const { due, ...surcharged } = dueOffline(sale, surcharge, plainMethodId);
  const { payment, paymentOfflineId } = sale;
  const isUnanswered = payment?.offlineId === paymentOfflineId && isSentAgain(payment, tender);
  const known = isUnanswered ? payment.amount : due;
  const cartTotal = useActiveOrderStore.getState().grandTotal().round();
  return {
    surcharged,
    amount: known ?? cartTotal.plus(surcharged.surcharge).toNumber(),
    /** Whether the server has said so before the network went away. */
    isKnown: known !== null,
  };
}
