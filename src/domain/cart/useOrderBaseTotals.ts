/*
 * Derives the cart's totals at each render from two stores: the active order's items and discount,
 * and the current user's tax rate and mode. The subtotal feeds both the discount and the tax
 * breakdown; the discount then comes off the breakdown's total.
 */
import { computeTaxBreakdown } from '@/core/money/money';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { CurrentUser } from '@/core/session/types';
import { useActiveOrderStore } from './activeOrderStore';
import { cartDiscountAmount, cartSubtotal, lessDiscount } from './cartTotals';

/** The cart's amounts before there is an order. The tax is that of the amount without discount. */
export function useOrderBaseTotals() {
  const items = useActiveOrderStore((cart) => cart.items);
  const discount = useActiveOrderStore((cart) => cart.discount);
  const taxRate = useCurrentUserStore((user) => user.taxRate);
  const taxMode = useCurrentUserStore(taxModeOfBranch);

  const subtotalGross = cartSubtotal(items);
  const discountAmt = cartDiscountAmount(discount, subtotalGross);
  // With 19 % included in 11900 and a discount of 1000, net and tax stay 10000 and 1900, while
  // `total` is 10900.
  const { net, tax, total } = computeTaxBreakdown(subtotalGross, taxRate, taxMode);
  return {
    subtotalGross,
    discountAmt,
    showTax: taxRate > 0,
    taxRate,
    netSubtotal: net,
    iva: tax,
    grossBeforeDiscount: total,
    total: lessDiscount(total, discountAmt),
  };
}

/**
 * A branch without a mode of its own takes that of the session, as does having no active branch.
 */
const taxModeOfBranch = ({ activeBranchId, branchTaxModes, taxMode }: CurrentUser) =>
  (activeBranchId && branchTaxModes[activeBranchId]) || taxMode;
