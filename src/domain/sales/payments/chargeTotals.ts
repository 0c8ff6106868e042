import { surchargeOn } from './surcharges';
import type { SurchargeConfig } from './types';

/** What is left to charge of the cart, before surcharge and tip. */
export const computeEffectiveTotal = (
  total: number,
  loyaltyCredit: number,
  promoDiscount: number,
) => Math.max(0, total - loyaltyCredit - promoDiscount);

type ChargeTotalsInput = {
  /** The effective total. */
  total: number;
  /** The cart before any discount. */
  subtotal: number;
  discountAmount: number;
  promoDiscount?: number;
  tip: number;
  /** That of the chosen payment method. */
  surchargeCfg?: SurchargeConfig;
};

/** A tip is never part of what a surcharge is computed from. */
export function computeChargeTotals({
  total,
  subtotal,
  discountAmount,
  promoDiscount = 0,
  tip,
  surchargeCfg,
}: ChargeTotalsInput) {
  const surcharge = surchargeOn(total, surchargeCfg);
  const chargeTotal = total + surcharge;
  return {
    surcharge,
    chargeTotal,
    grandTotal: chargeTotal + tip,
    maxLoyaltyCredit: Math.max(0, subtotal - discountAmount - promoDiscount),
  };
}
