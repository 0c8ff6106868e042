/*
 * Interrupts a payment when the order holds a coupon or points that the entries in the store lack:
 * it puts them back and throws, so that the cashier sees the changed total first.
 */
import { SaleProblem } from '../../SaleProblem';
import { keptBenefits } from '../order/orderBenefits';
import type { Benefits } from '../order/types';
import type { SaleProgress } from '../sale-record/types';
import { checkoutStore, putBack } from './checkoutStore';

const { getState } = checkoutStore;

function whatIsApplied({ couponCode, loyaltyDraft }: Partial<Benefits>) {
  if (couponCode && loyaltyDraft) return 'aplicados el cupón y el canje, y los volvimos';
  return `aplicado ${loyaltyDraft ? 'el canje' : 'el cupón'}, y lo volvimos`;
}

/** What the order took off has to show before anybody pays. */
export function showKeptBenefits(sale: SaleProgress) {
  const kept = keptBenefits(sale, getState());
  if (!kept) return;
  // This has to come before the throw, which ends the function: the message asks to check a total
  // that these entries belong to.
  putBack(kept);
  throw new SaleProblem(
    `Esta venta ya tiene ${whatIsApplied(kept)} a poner. Revisá el total y cobrá de nuevo.`,
  );
}
