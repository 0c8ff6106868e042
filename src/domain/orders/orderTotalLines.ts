import Decimal from 'decimal.js';
import { toDecimal } from '@/core/money/money';
import type { PosOrder, ServerAmount } from './types';

export type OrderTotalLine = {
  key: 'subtotal' | 'tax' | 'discount' | 'deposit' | 'other-charges' | 'tax-note';
  label: string;
  /** Never negative; `negative` tells that it is subtracted. */
  amount: number;
  /** A "note" informs and doesn't count towards the total. */
  kind: 'sum' | 'note';
  negative?: true;
};

export type OrderTotals = Partial<
  Pick<PosOrder, 'subtotal' | 'taxTotal' | 'discountTotal' | 'depositTotal' | 'total'>
> & { taxModeSnapshot?: string | null; diningMode?: string | null };

/**
 * The lines under an order's items. They always add up to its total: what the server charges without
 * a field of its own, such as a delivery fee, gets a line too.
 */
export function buildOrderTotalLines(order: OrderTotals): OrderTotalLine[] {
  const tax = amountOf(order.taxTotal);
  const hasTax = tax.greaterThan(0);
  const isTaxOnTop = order.taxModeSnapshot === 'EXCLUSIVE';
  const discount = amountOf(order.discountTotal);
  const deposit = amountOf(order.depositTotal);

  const lines = [sumLine('subtotal', 'Subtotal', amountOf(order.subtotal))];
  if (hasTax && isTaxOnTop) lines.push(sumLine('tax', 'Impuestos', tax));
  if (discount.greaterThan(0)) lines.push(sumLine('discount', 'Descuentos', discount.negated()));
  if (deposit.greaterThan(0)) lines.push(sumLine('deposit', 'Depósito envases', deposit));
  if (deposit.lessThan(0)) lines.push(sumLine('deposit', 'Devolución envase', deposit));

  const rest = amountOf(order.total)
    .minus(sumOf(lines))
    .toDecimalPlaces(2, Decimal.ROUND_HALF_CEIL);
  if (!rest.isZero()) lines.push(sumLine('other-charges', restLabel(rest, order.diningMode), rest));

  if (hasTax && !isTaxOnTop) {
    lines.push({ key: 'tax-note', label: 'IVA incluido', amount: tax.toNumber(), kind: 'note' });
  }
  return lines;
}

function restLabel(rest: Decimal, diningMode?: string | null) {
  if (rest.isNegative()) return 'Otros ajustes';
  return diningMode === 'DELIVERY' ? 'Envío y otros cargos' : 'Otros cargos';
}

const sumLine = (key: OrderTotalLine['key'], label: string, amount: Decimal): OrderTotalLine => ({
  key,
  label,
  amount: amount.abs().toNumber(),
  kind: 'sum',
  ...(amount.isNegative() && { negative: true }),
});

const sumOf = (lines: readonly OrderTotalLine[]) =>
  lines.reduce(
    (sum, { amount, negative }) => (negative ? sum.minus(amount) : sum.plus(amount)),
    toDecimal(0),
  );

/** Missing and unreadable amounts count as 0. */
const amountOf = (amount: ServerAmount | null | undefined) => toDecimal(Number(amount) || 0);
