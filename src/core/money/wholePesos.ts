import type Decimal from 'decimal.js';
import { toDecimal } from './money';

/**
 * Amounts in whole pesos that add up to their rounded sum. Rounded one by one, two of $100,50 would make
 * $202.
 */
export function wholePesos(amounts: readonly Decimal.Value[]): Decimal[] {
  let sum = toDecimal(0);
  return amounts.map((amount) => {
    const before = sum.round();
    sum = sum.plus(amount);
    return sum.round().minus(before);
  });
}
