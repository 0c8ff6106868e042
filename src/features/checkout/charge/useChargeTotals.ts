import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { useOrderBaseTotals } from '@/domain/sales/cart/useOrderBaseTotals';
import { useAgreedPromotions } from '@/domain/sales/checkout/sale-record/agreedPromotions';
import type { PosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { canChargeNow } from '@/domain/sales/payments/canChargeNow';
import { computeChargeTotals, computeEffectiveTotal } from '@/domain/sales/payments/chargeTotals';
import { cashGiven } from '@/domain/sales/payments/exactCash';
import { wholeSurchargeOn } from '@/domain/sales/payments/surcharges';
import { whatIsMissing } from '@/domain/sales/payments/tender/isTenderComplete';
import type { PromotionPreview } from './usePromotionPreview';

/** What the cart costs with all that the cashier has entered, and whether it can be charged. */
export function useChargeTotals(checkout: PosCheckout, quoted: PromotionPreview) {
  const cart = useOrderBaseTotals();
  const items = useActiveOrderStore((order) => order.items);

  const itemCount = items.reduce((count, { quantity }) => count + quantity, 0);
  const { loyaltyCredit, tip, asked } = checkout;
  const methodId = checkout.selectedMethodId ?? '';
  const subtotal = cart.subtotalGross.toNumber();
  const discountAmount = cart.discountAmt.toNumber();
  const promotion = withAgreed(useAgreedPromotions(checkout.couponCode), quoted);
  const promoDiscount = promotion.discount;
  const estimate = computeEffectiveTotal(cart.total.toNumber(), loyaltyCredit, promoDiscount);
  /** Without surcharge and tip. */
  const total = asked?.base ?? estimate;
  const estimatedSurcharge = wholeSurchargeOn(total, checkout.surchargeByMethodId.get(methodId));
  const surchargeOfMethod = asked?.methodId === methodId ? asked.surcharge : estimatedSurcharge;
  const { surcharge, chargeTotal, grandTotal, maxLoyaltyCredit } = computeChargeTotals({
    total,
    subtotal,
    discountAmount,
    promoDiscount,
    tip,
    surchargeCfg: { mode: 'FIXED', value: surchargeOfMethod },
  });
  /** What the server asks for more, or less, than all of this comes to. */
  const adjustment = total - estimate;

  return {
    itemCount,
    promotion,
    total,
    maxLoyaltyCredit,
    breakdown: {
      subtotal,
      taxOnTop: cart.grossBeforeDiscount.minus(cart.subtotalGross).toNumber(),
      depositTotal: cart.depositTotal.toNumber(),
      discountAmount,
      promoDiscount,
      loyaltyCredit,
      adjustment,
      surcharge,
      tip,
      grandTotal,
    },
    /** What others make of it, whatever the cashier takes off or adds. */
    due: cart.grossBeforeDiscount
      .plus(cart.depositTotal)
      .minus(promoDiscount)
      .plus(adjustment)
      .plus(surchargeOfMethod - estimatedSurcharge)
      .toNumber(),
    missing: whatIsMissing(checkout, grandTotal),
    canCharge: canChargeNow({ ...checkout, itemCount, grandTotal }),
    /** For the press that agrees to it. */
    shown: {
      amount: chargeTotal,
      surcharge,
      cash: cashGiven(checkout),
    },
  };
}

export type ChargeTotals = ReturnType<typeof useChargeTotals>;

/** A coupon that the customer's own order has used up is still theirs. */
function withAgreed(
  { promotions, hasCoupon, isCouponHeld }: ReturnType<typeof useAgreedPromotions>,
  quoted: PromotionPreview,
): PromotionPreview {
  const isAgreed = promotions !== null && (hasCoupon || !quoted.isRead);
  const isGivenBack = isCouponHeld && quoted.couponValid === false;
  return {
    ...quoted,
    ...(isAgreed && { isRead: true, discount: promotions }),
    couponValid: hasCoupon || (isGivenBack ? undefined : quoted.couponValid),
  };
}
