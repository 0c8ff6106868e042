import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { useOrderBaseTotals } from '@/domain/sales/cart/useOrderBaseTotals';
import type { PosCheckout } from '@/domain/sales/checkout/PosCheckout';
import { canChargeNow } from '@/domain/sales/payments/canChargeNow';
import { computeChargeTotals, computeEffectiveTotal } from '@/domain/sales/payments/chargeTotals';
import { useExactCash } from '../useExactCash';
import { usePromotionPreview } from './usePromotionPreview';

/** What the cart costs with all that the cashier has entered, and whether it can be charged. */
export function useChargeTotals(checkout: PosCheckout) {
  const cart = useOrderBaseTotals();
  const items = useActiveOrderStore((order) => order.items);
  const promotion = usePromotionPreview(checkout.couponCode);

  const itemCount = items.reduce((count, { quantity }) => count + quantity, 0);
  const { loyaltyCredit, tip, selectedMethodId, surchargeByMethodId } = checkout;
  const subtotal = cart.subtotalGross.toNumber();
  const discountAmount = cart.discountAmt.toNumber();
  const promoDiscount = promotion.discount;
  /** Without surcharge and tip. */
  const total = computeEffectiveTotal(cart.total.toNumber(), loyaltyCredit, promoDiscount);
  const { surcharge, grandTotal, maxLoyaltyCredit } = computeChargeTotals({
    total,
    subtotal,
    discountAmount,
    promoDiscount,
    tip,
    surchargeCfg: surchargeByMethodId.get(selectedMethodId ?? ''),
  });
  useExactCash({
    total: grandTotal,
    amountReceived: checkout.amountReceived,
    onChange: checkout.setAmountReceived,
  });

  return {
    itemCount,
    promotion,
    total,
    maxLoyaltyCredit,
    breakdown: {
      subtotal,
      discountAmount,
      promoDiscount,
      loyaltyCredit,
      surcharge,
      tip,
      grandTotal,
    },
    canCharge: canChargeNow({ ...checkout, itemCount, grandTotal }),
  };
}

export type ChargeTotals = ReturnType<typeof useChargeTotals>;
