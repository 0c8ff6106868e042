/*
 * Turns the payments of an order into what a receipt says about them: a line for each payment, the
 * tip, the change and when it was paid. `howPaid` never looks at a payment's state, so callers
 * that read stored payments filter them with `isReceived` first.
 */
import { toSafeDecimal } from '@/core/money/money';
import type { ServerAmount } from '@/domain/orders/types';
import { changeFrom } from '@/domain/sales/payments/changeGiven';
import { paymentName } from '@/domain/sales/payments/paymentName';
import type { PaymentDetailName } from '@/domain/sales/payments/tender/paymentDetails';
import type { OrderPayment, PosPaymentMethod } from '@/domain/sales/payments/types';
import type { ReceiptMeta } from './formatReceipt';

/** `amount` is without the tip. */
export type Paid = Pick<OrderPayment, 'paymentMethodId' | PaymentDetailName> & {
  amount: ServerAmount;
  tip?: ServerAmount;
  amountTendered?: ServerAmount | null;
  refundedAmount?: ServerAmount;
  /**
   * Compared as text to find the latest, so all need the same ISO form. Payments without it are
   * passed over.
   */
  createdAt?: string;
};

export type HowPaid = Pick<ReceiptMeta, 'payments' | 'tipTotal' | 'change' | 'paidAt'>;

/** Payments in any other state were begun and never completed. */
const RECEIVED: readonly string[] = ['COMPLETED', 'PARTIALLY_REFUNDED', 'REFUNDED'];

export const isReceived = ({ status }: OrderPayment) => RECEIVED.includes(status);

/** What stands below the total of a receipt: less the change, it comes to the total with the tip. */
export function howPaid(
  payments: readonly Paid[],
  methods: readonly Pick<PosPaymentMethod, 'id' | 'name' | 'type'>[],
  /** As this device knows it. Another one may have taken the cash. */
  knownChange: number,
): HowPaid {
  const methodOf = ({ paymentMethodId }: Paid) => methods.find(({ id }) => id === paymentMethodId);
  // Only the last cash payment gets the change, so it is counted once. Without the methods nothing
  // is known to be cash, and no change is told.
  const inCash = payments.findLast((payment) => methodOf(payment)?.type === 'CASH');
  // A told change of 0 holds; `knownChange` steps in only where no cash amount was noted.
  const given = inCash ? (toldChange(inCash) ?? knownChange) : 0;
  const refunded = sumOf(payments.map(({ refundedAmount }) => refundedAmount));
  // An amount of 9000 with a tip of 1000 and 10000 in change reads 20000.00, as handed over.
  // Refunds follow as one negative line.
  return {
    payments: [
      ...payments.map((payment) => ({
        method: paymentName(payment, methodOf(payment)),
        amount: sumOf([payment.amount, payment.tip, payment === inCash ? given : 0]).toFixed(2),
      })),
      ...(refunded.isZero() ? [] : [{ method: 'Devuelto', amount: refunded.negated().toFixed(2) }]),
    ],
    tipTotal: sumOf(payments.map(({ tip }) => tip)).toFixed(2),
    change: given > 0 ? String(given) : null,
    paidAt: payments
      .flatMap(({ createdAt = [] }) => createdAt)
      .sort()
      .at(-1),
  };
}

function toldChange({ amount, tip, amountTendered }: Paid) {
  // Null becomes 0 and undefined NaN; neither is above 0.
  const cash = Number(amountTendered);
  return cash > 0 ? changeFrom(cash, sumOf([amount, tip]).toNumber()) : undefined;
}

const sumOf = (amounts: readonly (ServerAmount | undefined)[]) =>
  amounts.reduce(
    (sum: ReturnType<typeof toSafeDecimal>, amount) => sum.plus(toSafeDecimal(amount)),
    toSafeDecimal(0),
  );
