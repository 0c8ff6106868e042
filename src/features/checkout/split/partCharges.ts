import type { Split } from './fitToOrder';
import { shareTip } from './shareTip';
import { basesOf } from './splitLine';

type PartCharges = Pick<Split, 'lines' | 'total' | 'tip' | 'types' | 'balances'> & {
  /** In the order of the lines. */
  surcharges: readonly number[];
};

/**
 * What each part will be charged, with its surcharge and its share of the tip, by the id of its line:
 * the cashier types that into the card machine. Nothing, where the parts before it pay the whole total.
 */
export function partCharges({
  lines,
  total,
  types,
  surcharges,
  ...tips
}: PartCharges): ReadonlyMap<string, number> {
  const payments = basesOf(lines, total, types).map((payment) => {
    const surcharge = surcharges[lines.findIndex(({ id }) => id === payment.offlineId)] ?? 0;
    // The tip is shared out by what is booked.
    return { ...payment, amount: payment.amount + Math.round(surcharge) };
  });
  const charges = new Map(lines.map(({ id }) => [id, 0]));
  for (const { offlineId, amount, tip = 0 } of shareTip(payments, { lines, ...tips })) {
    charges.set(offlineId, amount + tip);
  }
  return charges;
}
