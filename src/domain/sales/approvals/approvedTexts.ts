import type Decimal from 'decimal.js';
import { formatCLP, toDecimal } from '@/core/money/money';

type Discount = {
  amount: Decimal.Value;
  /** What it is taken off. */
  base: Decimal.Value;
  /** What came off that before: a large discount may be given in small ones. */
  taken?: number;
};

/** Both figures, as either of them alone can look small. */
export function discountText({ amount, base, taken = 0 }: Discount): string {
  const whole = toDecimal(amount).plus(taken);
  const full = toDecimal(base).plus(taken);
  const share = full.isZero() ? '' : ` (${whole.times(100).div(full).round()}%)`;
  return taken > 0
    ? `Descuento de ${formatCLP(amount)}: en total, ${formatCLP(whole)}${share}`
    : `Descuento de ${formatCLP(amount)}${share}`;
}

export const priceText = (name: string, price: Decimal.Value) => `${name} a ${formatCLP(price)}`;
