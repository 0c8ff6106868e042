import type { SplitPaymentLine } from './types';

/**
 * Makes payments add up to what the server asks for, to the cent. Earlier ones keep their amount, later
 * ones take what is left, and the last one that isn't a gift card makes up for what is missing.
 */
export function reconcileSplitLines<Line extends Pick<SplitPaymentLine, 'amount' | 'fixedAmount'>>(
  lines: readonly Line[],
  target: number,
): Line[] {
  let left = toCents(target);
  const fitted = lines.map((line) => {
    const cents = Math.min(toCents(line.amount), left);
    left -= cents;
    return { line, cents };
  });
  const flexible = fitted.findLast(({ line }) => !line.fixedAmount);
  if (flexible) flexible.cents += left;
  return fitted
    .filter(({ cents }) => cents > 0)
    .map(({ line, cents }) => ({ ...line, amount: cents / 100 }));
}

const toCents = (pesos: number) => Math.max(0, Math.round(pesos * 100));
