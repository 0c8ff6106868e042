import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { useOrderBaseTotals } from '@/domain/sales/cart/useOrderBaseTotals';
import { useAgreedPromotions } from '@/domain/sales/checkout/sale-record/agreedPromotions';
import type { PosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { canChargeNow } from '@/domain/sales/payments/canChargeNow';
import { computeChargeTotals, computeEffectiveTotal } from '@/domain/sales/payments/chargeTotals';
import { cashField } from '@/domain/sales/payments/exactCash';
import { wholeSurchargeOn } from '@/domain/sales/payments/surcharges';
import { whatIsMissing } from '@/domain/sales/payments/tender/isTenderComplete';
import type { PromotionPreview } from './usePromotionPreview';

/** What the cart costs with all that the cashier has entered, and whether it can be charged. */
export function useChargeTotals(checkout: PosCheckout, quoted: PromotionPreview) {
  const cart = useOrderBaseTotals();
  const items = useActiveOrderStore((order) => order.items);

  const itemCount = items.reduce((count, { quantity }) => count + quantity, 0);
  const { loyaltyCredit, tip, asked, isCashMethod } = checkout;
  const methodId = checkout.selectedMethodId ?? '';
  const subtotal = cart.subtotalGross.toNumber();
  const discountAmount = cart.discountAmt.toNumber();
  const promotion = withAgreed(useAgreedPromotions(checkout.couponCode), quoted);
  const promoDiscount = promotion.discount;
  const estimate = computeEffectiveTotal(cart.total.toNumber(), loyaltyCredit, promoDiscount);
  /** Without surcharge and tip. */
  const total = asked?.base ?? estimate;
  const surchargeOfMethod =
    asked?.methodId === methodId
      ? asked.surcharge
      : wholeSurchargeOn(total, checkout.surchargeByMethodId.get(methodId));
  const { surcharge, chargeTotal, grandTotal, maxLoyaltyCredit } = computeChargeTotals({
    total,
    subtotal,
    discountAmount,
    promoDiscount,
    tip,
    surchargeCfg: { mode: 'FIXED', value: surchargeOfMethod },
  });
  const cash = cashField({
    total: grandTotal,
    chosen: checkout.amountReceived,
    choose: checkout.setAmountReceived,
  });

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
      /** What the server asks for more, or less, than all of this comes to. */
      adjustment: total - estimate,
      surcharge,
      tip,
      grandTotal,
    },
    cash,
    missing: whatIsMissing(checkout, grandTotal),
    canCharge: canChargeNow({ ...checkout, itemCount, grandTotal }),
    /** For the press that agrees to it. */
    shown: {
      amount: chargeTotal,
      surcharge,
      cash: isCashMethod ? Number(cash.amountReceived) : 0,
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
