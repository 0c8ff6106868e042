/*
 * Joins the method's name, or 'Pago' where the method is unknown, with the payment's details.
 */
import { type KnownDetails, PAYMENT_DETAIL_NAMES, PAYMENT_DETAILS } from './tender/paymentDetails';
import type { PosPaymentMethod } from './types';

/** What receipts and the order call a payment. */
export const paymentName = (
  payment: KnownDetails,
  method: Pick<PosPaymentMethod, 'name'> | undefined,
) => [method?.name ?? 'Pago', ...shownDetails(payment)].join(' · ');

const shownDetails = (payment: KnownDetails) =>
  PAYMENT_DETAIL_NAMES.flatMap((name) => {
    const { shownAs } = PAYMENT_DETAILS[name];
    // Details without a value or a `shownAs` add no part, so no separator is left dangling.
    return shownAs && payment[name] ? [`${shownAs} ${payment[name]}`] : [];
  });
