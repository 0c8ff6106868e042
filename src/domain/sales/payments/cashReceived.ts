import { calculateChange, toDecimal } from '@/core/money/money';

/** `receivedText` holds digits. Cash never covers a total of 0: there is nothing to receive. */
export function computeReceivedAndChange(receivedText: string, total: number) {
  const typed = Number(receivedText);
  const receivedDec = toDecimal(Number.isFinite(typed) ? Math.max(0, typed) : 0);
  const totalDec = toDecimal(total);
  return {
    receivedDec,
    change: calculateChange(totalDec, receivedDec),
    receivedEnough: total > 0 && receivedDec.greaterThanOrEqualTo(totalDec),
  };
}
