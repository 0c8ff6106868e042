import { distributeTip } from '@/domain/sales/payments/distributeTip';
import type { CreatePaymentDto, SplitLine, SplitPaymentLine } from '@/domain/sales/payments/types';

type Balances = ReadonlyMap<string, number>;

type TipToShare = {
  tip: number;
  lines: readonly SplitLine[];
  /** Of the gift cards that were looked up, by their codes. */
  balances: Balances;
};

/** Adds the tip to the payments that are still to be sent. Those that were have their share already. */
export function shareTip(
  payments: readonly SplitPaymentLine[],
  { lines, tip, balances }: TipToShare,
): SplitPaymentLine[] {
  const fixed = fixedShares(payments, lines, tip);
  // Rounded anew over fewer payments, a share could change by a peso, and that makes another payment.
  const first = sharesOf(payments, tip, balances);
  const isAsBefore = [...fixed].every(([id, share]) => (first.get(id) ?? 0) === share);
  const open = payments.filter(({ offlineId }) => !fixed.has(offlineId));
  const shares = isAsBefore ? first : sharesOf(open, tip - sumOf(fixed), balances);
  return payments.map((payment) => {
    const { offlineId: id } = payment;
    const isSent = lines.some((line) => line.id === id && line.sent);
    const share = fixed.get(id) ?? shares.get(id);
    return share && !isSent ? { ...payment, tip: share } : payment;
  });
}

type Shares = ReadonlyMap<string, number>;

const sumOf = (shares: Shares) => [...shares.values()].reduce((sum, share) => sum + share, 0);

/** An attempt that may still arrive keeps its share, too, as long as others can take what changes. */
function fixedShares(
  payments: readonly SplitPaymentLine[],
  lines: readonly SplitLine[],
  tip: number,
): Shares {
  const tipsOf = (attemptOf: (line: SplitLine) => CreatePaymentDto | undefined) =>
    new Map(
      lines.flatMap((line) => {
        const attempt = attemptOf(line);
        return attempt ? [[line.id, attempt.tip ?? 0] as const] : [];
      }),
    );
  const repeated = ({ id, earlier }: SplitLine) =>
    payments.some(
      ({ offlineId, paymentMethodId, amount }) =>
        offlineId === id &&
        paymentMethodId === earlier?.paymentMethodId &&
        amount === earlier.amount,
    )
      ? earlier
      : undefined;
  const begun = tipsOf((line) => line.sent ?? repeated(line));
  const left = tip - sumOf(begun);
  const canTake = left > 0 && payments.some(({ offlineId }) => !begun.has(offlineId));
  return left === 0 || canTake ? begun : tipsOf(({ sent }) => sent);
}

/** By the ids of the payments. */
function sharesOf(payments: readonly SplitPaymentLine[], tip: number, balances: Balances): Shares {
  // A gift card that is used up by its amount would be refused for the tip.
  const shares = distributeTip(amountsOf(payments), tip);
  const able = payments.filter(({ giftCardCode, amount }, index) => {
    const balance = balances.get(giftCardCode ?? '') ?? Number.POSITIVE_INFINITY;
    return amount + (shares[index] ?? 0) <= balance;
  });
  const bearing = able.length > 0 ? able : payments;
  const finalShares = distributeTip(amountsOf(bearing), tip);
  return new Map(bearing.map(({ offlineId }, index) => [offlineId, finalShares[index] ?? 0]));
}

/** In whole pesos, as people read them: the centavos of weighed goods would move a peso of the tip. */
const amountsOf = (payments: readonly SplitPaymentLine[]) =>
  payments.map(({ amount }) => Math.round(amount));
