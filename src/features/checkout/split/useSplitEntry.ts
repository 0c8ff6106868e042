import { useState } from 'react';
import { actionErrorText } from '@/core/errors/approvalErrors';
import { busyText } from '@/core/errors/busyText';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { hapticError } from '@/core/haptics/haptics';
import { CardTooSmall } from '@/domain/guests/gift-cards/explainRefusedCard';
import { isSameSum, OtherTotal } from '@/domain/sales/checkout/payment/refuseOtherTotal';
import { LESS_DUE } from '@/domain/sales/checkout/payment/whatIsCharged';
import { paidParts } from '@/domain/sales/payments/paidParts';
import type { EnteredTender } from '@/domain/sales/payments/tender/useTender';
import { isTipSatisfied } from '@/domain/sales/payments/tips';
import type { SplitLine } from '@/domain/sales/payments/types';
import { SaleProblem } from '@/domain/sales/SaleProblem';
import type { Split } from './fitToOrder';
import { partCharges } from './partCharges';
import { tenderTypesOf } from './splitLine';
import { splitTotals } from './splitTotals';
import { type BegunSplit, useSplitLines } from './useSplitLines';

export type SplitTender = Pick<
  EnteredTender,
  | 'methods'
  | 'surchargeByMethodId'
  | 'details'
  | 'selectedMethodId'
  | 'tip'
  | 'tipMandatory'
  | 'tipProblem'
  | 'terms'
>;

const NO_CHARGES: ReturnType<typeof partCharges> = new Map();

const sumOf = (lines: readonly SplitLine[]) =>
  lines.reduce((sum, { amount }) => sum + Number(amount), 0);

/** What a cashier enters to share out `total`, which is without surcharges and tip. */
export function useSplitEntry(tender: SplitTender, total: number, kept: BegunSplit) {
  const [error, setError] = useState<string | null>(null);
  // Once a part changes, or its card was looked up, it tells of something that isn't on the screen any more.
  const { lines, shownLines, ...editing } = useSplitLines(kept, total, tender, () =>
    setError(null),
  );
  const [balances, setBalances] = useState<ReadonlyMap<string, number>>(new Map());
  /** What the server adds for these tenders, where that isn't what the screen has computed. */
  const [asked, setAsked] = useState<({ tenders: string } & OtherTotal['asked']) | null>(null);
  const { surchargeByMethodId: surcharges } = tender;
  // Leaving the charge sheet forgets the tip, but what was sent of it can't be taken back.
  const sentTip = lines.reduce((sum, { sent }) => sum + (sent?.tip ?? 0), 0);
  // Once all is sent, there is no payment left that could bring more.
  const tip = lines.every(({ sent }) => sent) ? sentTip : Math.max(tender.tip, sentTip);
  const types = tenderTypesOf(tender.methods);
  const tenders = lines.map(({ methodId, amount }) => [methodId, amount].join()).join(' ');
  const estimate = splitTotals(lines, { total, types, surcharges, balances });
  const totals =
    asked?.tenders === tenders
      ? {
          ...estimate,
          surcharge: asked.surcharge,
          perLine: lines.map(({ id }) => asked.ofParts?.get(id) ?? 0),
        }
      : estimate;
  const shownTotal = total + totals.surcharge;
  const paid = paidParts(lines);
  const shownSurcharges = new Map(
    lines.map(({ id }, index) => [id, totals.perLine[index] ?? 0] as const),
  );
  const shown = { total, shownTotal, shownSurcharges, tip };
  const split: Split = { ...shown, lines, types, surcharges, balances };

  function fail(text: string): false {
    hapticError();
    setError(text);
    return false;
  }

  /** Keeps what a look at a gift card found, by its normalised code. */
  function noteBalance(code: string, balance: number) {
    setBalances((known) => new Map(known).set(code, balance));
    setError(null);
  }

  /** Whether all is there for a press. */
  function begin(): boolean {
    setError(null);
    if (!totals.valid) return false;
    if (tender.tipProblem) return fail(tender.tipProblem);
    if (isTipSatisfied(tender.tipMandatory, tip)) return true;
    return fail('La propina es obligatoria. Elegila antes de dividir el pago.');
  }

  /** Says why nothing, or not everything, was paid. `shareAnew` gets what there is more, or less, to pay. */
  function explain(failure: unknown, shareAnew: (problem: OtherTotal) => false): false {
    if (failure instanceof OtherTotal) {
      if (!isSameSum(failure.asked.base, total)) return shareAnew(failure);
      setAsked({ tenders, ...failure.asked });
    }
    // From here on, the other parts bear the tip that the card has no room for.
    if (failure instanceof CardTooSmall && failure.balance !== null) {
      noteBalance(failure.giftCardCode, failure.balance);
    }
    if (failure instanceof SaleProblem) return fail(failure.message);
    // Its own text asks for a sum to be entered, and that depends on what a colleague has taken.
    if (extractErrorCode(failure) === 'POS_PAYMENT_OVERPAY') return fail(LESS_DUE);
    const fallback = busyText(failure) ?? 'No se pudo procesar el pago dividido.';
    return fail(actionErrorText(failure, fallback));
  }

  return {
    /** What the sheet shows and changes. */
    form: {
      ...editing,
      addLine: () => editing.addLine(totals.remaining),
      lines: shownLines,
      types,
      totals: { ...totals, paid: sumOf(shownLines) },
      tip,
      /** By the ids of the lines; empty until everything is shared out. */
      charges: totals.valid ? partCharges({ ...split, surcharges: totals.perLine }) : NO_CHARGES,
      /** With surcharges and tip, without what is paid already. */
      toCharge: shownTotal + tip - paid,
      error,
      noteBalance,
    },
    split,
    begin,
    fail,
    explain,
  };
}

export type SplitForm = ReturnType<typeof useSplitEntry>['form'];
