import { eachDetail } from '@/domain/sales/payments/tender/paymentDetails';

/** Of a payment that nobody has told anything of, and of which nothing went back. */
export const PLAIN_PAYMENT = {
  tip: '0.00',
  amountTendered: null,
  ...eachDetail(() => null),
  refundedAmount: '0.00',
};
