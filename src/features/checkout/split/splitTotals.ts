import { cashDue } from '@/domain/sales/payments/cashReceived';
import { validateGiftCardLines } from '@/domain/sales/payments/giftCardLines';
import { computeSplitSurcharges } from '@/domain/sales/payments/surcharges';
import { missingDetail } from '@/domain/sales/payments/tender/paymentDetails';
import type { SplitLine, SurchargeMap } from '@/domain/sales/payments/types';
import { detailsOfLine, kindOfLine, type TenderTypes, typeOfLine } from './splitLine';

type SplitRules = {
  /** What there is to share out, without surcharges and tip. */
  total: number;
  types: TenderTypes;
  surcharges: SurchargeMap;
  /** Of the gift cards that were looked up, by their codes. */
  balances: ReadonlyMap<string, number>;
};

export function splitTotals(
  lines: readonly SplitLine[],
  { total, types, surcharges, balances }: SplitRules,
) {
  // People share out whole pesos. What weighed goods cost beyond those is booked with the last part.
  const due = cashDue(total).toNumber();
  const paid = lines.reduce((sum, { amount }) => sum + Number(amount), 0);
  // Nobody bears a surcharge for more than they pay.
  const { perLine, total: surcharge } = computeSplitSurcharges(cutTo(due, lines), surcharges);
  const booked = cutTo(total, lines);
  const unpaid = lines.map((line, index) => ({
    methodType: typeOfLine(line, types),
    giftCardCode: line.giftCardCode,
    amount: Number(booked[index]?.amount) + (perLine[index] ?? 0),
    isSent: line.sent !== undefined,
  }));
  // What a card has paid is gone from its balance already.
  const refusal = validateGiftCardLines(
    unpaid.filter(({ isSent }) => !isSent),
    balances,
  );
  const remaining = Math.max(0, due - paid);
  // Until everything is shared out, the sum that is missing says enough.
  const reason = refusal ?? (remaining === 0 ? whatIsMissing(lines, types) : null);
  return {
    paid,
    remaining,
    /** As this device estimates it, and how much of it each line bears. */
    surcharge,
    perLine,
    /** What keeps the parts from being charged, in words, unless it is the sum that `remaining` tells. */
    reason,
    valid: lines.length > 0 && due > 0 && remaining === 0 && reason === null,
  };
}

function whatIsMissing(lines: readonly SplitLine[], types: TenderTypes) {
  const empty = lines.findIndex(({ amount }) => !(Number(amount) > 0));
  if (empty >= 0) return `La parte ${empty + 1} no tiene monto: ponelo o eliminala.`;
  // One that the branch has stopped taking is no longer on the screen either.
  const unchosen = lines.findIndex((line) => !line.sent && kindOfLine(line, types) === null);
  if (unchosen >= 0) return `Elegí cómo se paga la parte ${unchosen + 1}.`;
  const missing = lines.map((line) => {
    if (line.sent) return null;
    const details = detailsOfLine(line, types);
    const amount = Number(line.amount);
    return (
      kindOfLine(line, types)?.whatIsMissing(details, amount) ?? missingDetail(details, amount)
    );
  });
  const incomplete = missing.findIndex(Boolean);
  return incomplete >= 0 ? `Parte ${incomplete + 1}: ${missing[incomplete]}.` : null;
}

/** Later parts bear what there is too much of. */
function cutTo(total: number, lines: readonly SplitLine[]) {
  let left = total;
  return lines.map((line) => {
    const paid = Math.min(Number(line.amount), left);
    left -= paid;
    return paid < Number(line.amount) ? { ...line, amount: String(paid) } : line;
  });
}

/** The parts as they stand once the total has fallen, in the whole pesos that people share out. */
export const fallenTo = (total: number, lines: readonly SplitLine[]) =>
  cutTo(cashDue(total).toNumber(), lines).map((line, index) =>
    line.sent ? (lines[index] ?? line) : line,
  );

/** Without the parts that have nothing left to pay. A payment that was tried for one may still arrive. */
export const withoutNeedless = (total: number, lines: readonly SplitLine[]) =>
  fallenTo(total, lines).flatMap(({ amount, earlier }, index) =>
    amount === '0' && !earlier && index > 0 ? [] : lines.slice(index, index + 1),
  );

export type SplitTotals = ReturnType<typeof splitTotals>;
