import { calculateChange, toDecimal } from '@/core/money/money';

/** What is due in cash: there are no coins below one peso. */
export const cashDue = (total: number) => toDecimal(total).round();

/** `receivedText` holds digits. Cash never covers a total of 0: there is nothing to receive. */
export function computeReceivedAndChange(receivedText: string, total: number) {
  const typed = Number(receivedText);
  const receivedDec = toDecimal(Number.isFinite(typed) ? Math.max(0, typed) : 0);
  const due = cashDue(total);
  return {
    receivedDec,
    change: calculateChange(due, receivedDec),
    receivedEnough: due.greaterThan(0) && receivedDec.greaterThanOrEqualTo(due),
  };
}
