import { toDecimal } from '@/core/money/money';
import type { SplitPaymentLine } from '@/domain/sales/payments/types';

type Cards = {
  isSent: (lineId: string) => boolean;
  /** Of the gift cards that were looked up, by their codes. */
  balances: ReadonlyMap<string, number>;
};

/**
 * Only for `ordersHaveCentavos`: people share out whole pesos, and an order is open until its last centavo is paid.
 * Where gift cards pay all that is left, one of them gives that, too, unless it is known to be used up.
 */
export function withLastCentavos(
  payments: readonly SplitPaymentLine[],
  due: number,
  { isSent, balances }: Cards,
): readonly SplitPaymentLine[] {
  const missing = payments.reduce((left, { amount }) => left.minus(amount), toDecimal(due));
  if (!missing.greaterThan(0) || !missing.lessThan(1)) return payments;
  const grown = ({ amount }: SplitPaymentLine) => missing.plus(amount).toNumber();
  const card = payments.findLast(
    (payment) =>
      !isSent(payment.offlineId) &&
      grown(payment) <= (balances.get(payment.giftCardCode ?? '') ?? Number.POSITIVE_INFINITY),
  );
  return payments.map((payment) =>
    payment === card ? { ...payment, amount: grown(payment) } : payment,
  );
}
