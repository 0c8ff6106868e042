import { reconcileSplitLines } from '@/domain/sales/payments/splitLines';
import type { Split } from './fitToOrder';
import { shareTip } from './shareTip';
import { paymentOfLine } from './splitLine';

type PartCharges = Pick<Split, 'lines' | 'total' | 'tip' | 'types' | 'balances'> & {
  /** In the order of the lines. */
  surcharges: readonly number[];
};

/**
 * What each part will be charged, with its surcharge and its share of the tip, by the id of its line:
 * the cashier types that into the card machine.
 */
export function partCharges({
  lines,
  total,
  types,
  surcharges,
  ...tips
}: PartCharges): ReadonlyMap<string, number> {
  const bases = lines.map((line) => paymentOfLine(line, types));
  const payments = reconcileSplitLines(bases, total).map((payment) => {
    const surcharge = surcharges[lines.findIndex(({ id }) => id === payment.offlineId)] ?? 0;
    return { ...payment, amount: payment.amount + surcharge };
  });
  return new Map(
    shareTip(payments, { lines, ...tips }).map(({ offlineId, amount, tip = 0 }) => [
      offlineId,
      amount + tip,
    ]),
  );
}
