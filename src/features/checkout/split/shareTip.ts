import { distributeTip } from '@/domain/sales/payments/distributeTip';
import type { SplitLine, SplitPaymentLine } from '@/domain/sales/payments/types';

const amountsOf = (payments: readonly SplitPaymentLine[]) => payments.map(({ amount }) => amount);

type TipToShare = {
  tip: number;
  lines: readonly SplitLine[];
  /** Of the gift cards that were looked up, by their codes. */
  balances: ReadonlyMap<string, number>;
};

/** Adds the tip to the payments that are still to be sent. Those that were have their share already. */
export function shareTip(
  payments: readonly SplitPaymentLine[],
  { lines, tip, balances }: TipToShare,
): SplitPaymentLine[] {
  const sent = lines.filter((line) => line.sent);
  const tipLeft = sent.reduce((left, line) => left - (line.sent?.tip ?? 0), tip);
  const open = payments.filter(({ offlineId }) => sent.every(({ id }) => id !== offlineId));

  // A gift card that is used up by its amount would be refused for the tip.
  const shares = distributeTip(amountsOf(open), tipLeft);
  const able = open.filter(({ giftCardCode, amount }, index) => {
    const balance = balances.get(giftCardCode ?? '') ?? Number.POSITIVE_INFINITY;
    return amount + (shares[index] ?? 0) <= balance;
  });
  const bearing = able.length > 0 ? able : open;
  const finalShares = distributeTip(amountsOf(bearing), tipLeft);
  return payments.map((payment) => {
    const share = finalShares[bearing.indexOf(payment)];
    return share ? { ...payment, tip: share } : payment;
  });
}
