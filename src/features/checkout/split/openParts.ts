/*
 * Turns the lines of a split into what is still to be collected without a connection. Each base
 * amount gets its rounded surcharge, or gives way to the amount already sent; then the tip is
 * shared and paid lines drop out. `surcharge` counts open lines, `received` paid ones.
 */
import type { OfflinePart, OfflineSplit } from '@/domain/sales/checkout/offline/offlineCheckout';
import { detailsOf } from '@/domain/sales/payments/tender/paymentDetails';
import type { Split } from './fitToOrder';
import { shareTip } from './shareTip';
import { basesOf, kindOfLine } from './splitLine';

/** What is left to pay without network, with the surcharges that are on the screen. */
export function openParts({
  lines,
  types,
  shownSurcharges,
  total,
  tip,
  balances,
}: Omit<Split, 'shownTotal' | 'surcharges'>): OfflineSplit {
  const lineOf = (lineId: string) => lines.find(({ id }) => id === lineId);
  const isOpen = ({ offlineId }: { offlineId: string }) => !lineOf(offlineId)?.isPaid;
  const bases = basesOf(lines, total, types);
  const surchargeOf = ({ offlineId }: { offlineId: string }) =>
    Math.round(shownSurcharges.get(offlineId) ?? 0);
  const payments = bases.map((base) => ({
    ...base,
    amount: lineOf(base.offlineId)?.sent?.amount ?? base.amount + surchargeOf(base),
  }));
  // Paid parts drop out after the tip is shared, not before: dividing it over fewer payments could
  // move a share by a peso.
  return {
    parts: shareTip(payments, { lines, tip, balances })
      .filter(isOpen)
      .map(({ offlineId: lineId, paymentMethodId: methodId, ...payment }): OfflinePart => {
        const { sent, earlier } = lineOf(lineId) ?? {};
        const { amount, tip: share } = payment;
        // shareTip gives a sent line no share, so its tip is read from `sent`.
        const tip = sent?.tip ?? share;
        const isCash = kindOfLine({ methodId }, types)?.isCash;
        const part = { lineId, methodId, amount, tip, isCash, earlier: sent ?? earlier };
        return { ...part, ...detailsOf(payment) };
      }),
    surcharge: bases.filter(isOpen).reduce((sum, base) => sum + surchargeOf(base), 0),
    received: lines.reduce((sum, { isPaid, sent }) => sum + ((isPaid && sent?.amount) || 0), 0),
  };
}
