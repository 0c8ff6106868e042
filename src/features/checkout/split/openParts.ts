import type { OfflinePart, OfflineSplit } from '@/domain/sales/checkout/offline/offlineCheckout';
import { computeSplitSurcharges } from '@/domain/sales/payments/surcharges';
import { detailsOf } from '@/domain/sales/payments/tender/paymentDetails';
import type { Split } from './fitToOrder';
import { shareTip } from './shareTip';
import { basesOf, kindOfLine } from './splitLine';

/** What is left to pay without network, with the surcharges that this device expects. */
export function openParts({
  lines,
  types,
  surcharges,
  total,
  tip,
  balances,
}: Omit<Split, 'shownTotal'>): OfflineSplit {
  const lineOf = (lineId: string) => lines.find(({ id }) => id === lineId);
  const isOpen = ({ offlineId }: { offlineId: string }) => !lineOf(offlineId)?.isPaid;
  const bases = basesOf(lines, total, types);
  const typed = bases.map((base) => ({
    methodId: base.paymentMethodId,
    amount: String(base.amount),
  }));
  const { perLine } = computeSplitSurcharges(typed, surcharges);
  const payments = bases.map((base, index) => ({
    ...base,
    amount: lineOf(base.offlineId)?.sent?.amount ?? base.amount + (perLine[index] ?? 0),
  }));
  return {
    parts: shareTip(payments, { lines, tip, balances })
      .filter(isOpen)
      .map(({ offlineId: lineId, paymentMethodId: methodId, ...payment }): OfflinePart => {
        const { sent, earlier } = lineOf(lineId) ?? {};
        const { amount, tip: share } = payment;
        const tip = sent?.tip ?? share;
        const isCash = kindOfLine({ methodId }, types)?.isCash;
        const part = { lineId, methodId, amount, tip, isCash, earlier: sent ?? earlier };
        return { ...part, ...detailsOf(payment) };
      }),
    surcharge: bases.reduce(
      (sum, base, index) => sum + (isOpen(base) ? (perLine[index] ?? 0) : 0),
      0,
    ),
    received: lines.reduce((sum, { isPaid, sent }) => sum + ((isPaid && sent?.amount) || 0), 0),
  };
}
