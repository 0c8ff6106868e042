import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useActiveOrderStore } from './activeOrderStore';
import {
  cartDeposits,
  cartDiscountAmount,
  cartSubtotal,
  cartTaxes,
  cartTotal,
  taxModeOfBranch,
} from './cartTotals';

/** The cart's amounts before there is an order. Tax on top is that of the amount without discount. */
export function useOrderBaseTotals() {
  const items = useActiveOrderStore((cart) => cart.items);
  const discount = useActiveOrderStore((cart) => cart.discount);
  const taxRate = useCurrentUserStore((user) => user.taxRate);
  const taxMode = useCurrentUserStore(taxModeOfBranch);

  const subtotalGross = cartSubtotal(items);
  const discountAmt = cartDiscountAmount(discount, subtotalGross);
  const depositTotal = cartDeposits(items);
  const usual = { taxRate, taxMode };
  const { total } = cartTaxes(items, subtotalGross, usual);
  // What is included is part of what is paid.
  const taxed = taxMode === 'EXCLUSIVE' ? subtotalGross : subtotalGross.minus(discountAmt);
  const { net, tax } = cartTaxes(items, taxed, usual);
  return {
    subtotalGross,
    discountAmt,
    showTax: taxRate > 0,
    taxRate,
    netSubtotal: net,
    iva: tax,
    grossBeforeDiscount: total,
    depositTotal,
    total: cartTotal(total, discountAmt, depositTotal),
  };
}
