import { SaleProblem } from '../../SaleProblem';
import { keptBenefits } from '../order/orderBenefits';
import type { SaleProgress } from '../sale-record/types';
import { checkoutStore } from './checkoutStore';

const { getState, setState } = checkoutStore;

/** What the order took off has to show before anybody pays. */
export function showKeptBenefits(sale: SaleProgress) {
  const kept = keptBenefits(sale, getState());
  if (!kept) return;
  setState(kept);
  throw new SaleProblem(
    `Esta venta ya tiene aplicado ${kept.loyaltyDraft ? 'el canje' : 'el cupón'}, y lo volvimos a poner. Revisá el total y cobrá de nuevo.`,
  );
}
