import Decimal from 'decimal.js';
import { computeTaxBreakdown, toDecimal } from '@/core/money/money';
import type { CurrentUser, TaxMode } from '@/core/session/types';
import { draftItemPrice } from '@/domain/orders/linePrice';
import type { DraftItem } from '@/domain/orders/types';
import type { CartDiscount } from './types';

export const cartSubtotal = (items: readonly DraftItem[]) =>
  items.reduce((sum, line) => sum.plus(draftItemPrice(line)), toDecimal(0));

/** A percentage comes out in whole pesos; no discount exceeds the subtotal. */
export function cartDiscountAmount(
  discount: Pick<CartDiscount, 'mode' | 'value'> | null,
  subtotal: Decimal,
): Decimal {
  if (!discount) return toDecimal(0);
  if (discount.mode === 'FIXED') return Decimal.min(discount.value, subtotal);
  return subtotal.times(Math.min(discount.value, 100)).div(100).round();
}

export const taxModeOfBranch = ({
  activeBranchId,
  branchTaxModes,
  taxMode,
}: CurrentUser): TaxMode => (activeBranchId && branchTaxModes[activeBranchId]) || taxMode;

/** The tax on `taxed`, which is what the lines cost or what a discount has left of that. */
export function cartTaxes(
  items: readonly DraftItem[],
  taxed: Decimal,
  usual: { taxRate: number; taxMode: TaxMode },
) {
  const byRate = new Map<number, Decimal>();
  for (const line of items) {
    const { taxRate = usual.taxRate } = line;
    byRate.set(taxRate, draftItemPrice(line).plus(byRate.get(taxRate) ?? 0));
  }
  const subtotal = cartSubtotal(items);
  const tax = [...byRate].reduce((sum, [taxRate, price]) => {
    const share = price.times(taxed).div(subtotal);
    return sum.plus(computeTaxBreakdown(share, taxRate, usual.taxMode).tax);
  }, toDecimal(0));
  const isOnTop = usual.taxMode === 'EXCLUSIVE';
  return {
    tax,
    net: isOnTop ? taxed : taxed.minus(tax),
    total: isOnTop ? taxed.plus(tax) : taxed,
  };
}

export const cartDeposits = (items: readonly DraftItem[]) =>
  items.reduce(
    (sum, { depositAmount, quantity }) => sum.plus(toDecimal(depositAmount ?? 0).times(quantity)),
    toDecimal(0),
  );

/**
 * What the customer pays: `gross` includes a tax that comes on top, and no discount lowers a deposit.
 * It has to be what the server asks for, or a sale made without network leaves its order unpaid.
 */
export const cartTotal = (gross: Decimal, discount: Decimal, deposits: Decimal) =>
  Decimal.max(gross.minus(discount), 0).plus(deposits);
