import type { MutationOptions } from '@tanstack/react-query';
import { runMutation } from '@/core/writes/runMutation';
import { redeemLoyaltyMutation } from '@/domain/guests/loyalty/redeemLoyalty';
import { applyOrderCode, applyOrderPromotions } from '@/domain/orders/ordersApi';
import type { CartDiscount } from '../../cart/types';
import { applyDiscountMutation } from '../../discounts/discountQueries';
import { derivePaymentOfflineId } from '../../offline-ids/offlineIds';
import { isSilence } from '../offline/sellEitherWay';
import { SaleProblem } from '../SaleProblem';
import { noteSale } from '../sale-record/noteSale';
import type { SaleProgress } from '../sale-record/types';
import { applyOrderExtras } from './applyOrderExtras';
import { approvalHeaders } from './approvalHeaders';
import { refuseSecondRedemption } from './refuseSecondRedemption';
import { fetchDue } from './serverOrder';
import type { Benefits, Sold } from './types';

/** Without an answer, the sale tries again or goes to the queue, and there is no failure to tell. */
const untoldSilence = <Result, Input>(
  mutation: MutationOptions<Result, Error, Input>,
): MutationOptions<Result, Error, Input> => ({
  ...mutation,
  onError: (error, ...details) =>
    isSilence(error) ? undefined : mutation.onError?.(error, ...details),
});

export async function discountOrder(
  sale: SaleProgress,
  { cart: { discount } }: Pick<Sold, 'cart'>,
  orderId: string,
) {
  if (!discount || sale.hasDiscount) return;
  noteSale(sale, 'totalChanging');
  await runMutation(untoldSilence(applyDiscountMutation), {
    orderId,
    mode: discount.mode,
    value: discount.value,
    reason: discount.reason,
    offlineId: derivePaymentOfflineId(sale.cartId, 'adj'),
    headers: approvalHeaders(discount.approvalToken),
  });
  noteSale(sale, 'discountApplied');
}

/**
 * What an order took off stays with it. Answers what of it is missing on the sheet, so that the cashier and
 * the customer see the same total as the server.
 */
export function keptBenefits(
  { coupon, redemption }: SaleProgress,
  { couponCode, loyaltyIdentifier, loyaltyDraft }: Benefits,
): Partial<Benefits> | null {
  const hasCoupon = !coupon || couponCode.trim() === coupon;
  const hasRedemption =
    !redemption ||
    (loyaltyIdentifier.trim() === redemption.loyaltyIdentifier &&
      loyaltyDraft.credit === redemption.loyaltyDraft.credit);
  if (hasCoupon && hasRedemption) return null;
  return { ...(coupon && { couponCode: coupon }), ...redemption };
}

/** Whether somebody takes back what the sheet has shown them, and not just opens it anew. */
export const isTakenBack = (sale: SaleProgress, shown: Benefits, entered: Benefits) =>
  keptBenefits(sale, shown) === null && keptBenefits(sale, entered) !== null;

/** What the customer has asked for, and the order hasn't got yet. */
function missingExtras(
  sale: SaleProgress,
  { couponCode, loyaltyIdentifier, loyaltyDraft }: Benefits,
) {
  const code = couponCode.trim();
  const identifier = loyaltyIdentifier.trim();
  const { intent } = loyaltyDraft;
  return {
    newCode: code === sale.coupon ? '' : code,
    redemption: intent && identifier && !sale.redemption ? { identifier, intent } : null,
  };
}

/** Whether nothing but the payment is left to send. */
export function isPrepared(sale: SaleProgress, discount: CartDiscount | null, benefits: Benefits) {
  const { newCode, redemption } = missingExtras(sale, benefits);
  const hasDiscount = sale.hasDiscount || !discount;
  const isDueKnown = (sale.due ?? sale.dueWithoutSurcharge ?? sale.paymentOfflineId) !== null;
  return isDueKnown && hasDiscount && sale.hasExtras && !newCode && !redemption;
}

export async function applyExtras(sale: SaleProgress, { benefits }: Sold, orderId: string) {
  const { newCode, redemption } = missingExtras(sale, benefits);
  if (sale.hasExtras && !newCode && !redemption) return;

  noteSale(sale, 'totalChanging');
  const result = await applyOrderExtras(
    { orderId, couponCode: newCode, hasLoyaltyRedeem: redemption !== null },
    {
      applyPromotions: async () => sale.hasExtras || applyOrderPromotions(orderId),
      async applyCoupon() {
        await applyOrderCode(orderId, newCode);
        noteSale(sale, 'couponTaken', newCode);
      },
      async redeemLoyalty() {
        if (!redemption) return;
        await refuseSecondRedemption(sale, redemption.identifier);
        await runMutation(untoldSilence(redeemLoyaltyMutation), { orderId, ...redemption });
        const { loyaltyDraft } = benefits;
        const loyaltyIdentifier = redemption.identifier;
        noteSale(sale, 'pointsRedeemed', { loyaltyIdentifier, loyaltyDraft });
      },
      fetchTotal: fetchDue,
    },
  );
  if (!result.ok) {
    throw new SaleProblem(
      'El cupón ya no se pudo aplicar (puede haber expirado). Quitalo y reintentá.',
    );
  }
  noteSale(sale, 'extrasApplied', result.payable);
}
