/*
 * Brings the server's order level with the cart before it is paid: the order is created, then gets
 * the cart's discount, and last promotions, coupon and loyalty redemption. The steps share one
 * SaleProgress, which they read to skip what is done and update after each success, so that a
 * repeated attempt goes on from there. Whatever changes the total sets `due` to null first; it
 * stays null until the total is read anew, here or in payOrder.
 */
import { runMutation } from '@/core/cache/runMutation';
import type { ActiveOrder, CartDiscount } from '@/domain/cart/types';
import { applyDiscountMutation } from '@/domain/discounts/discountQueries';
import { derivePaymentOfflineId } from '@/domain/offline-ids/offlineIds';
import { refusalOf } from '@/domain/offline-queue/refusal';
import { findOrderId } from '@/domain/offline-queue/serverRecords';
import { createOrderMutation } from '@/domain/orders/orderQueries';
import { applyOrderCode, applyOrderPromotions } from '@/domain/orders/ordersApi';
import type { LoyaltyDraft } from '../loyalty/loyaltyDraft';
import { redeemLoyaltyMutation } from '../loyalty/redeemLoyalty';
import { applyOrderExtras } from './applyOrderExtras';
import { cartOrderDto } from './cartOrderDto';
import { SaleProblem } from './SaleProblem';
import type { SaleProgress } from './saleProgress';
import type { Seller } from './seller';
import { fetchDue, readAgain, send } from './serverOrder';

/** What the customer brings along. */
export type Benefits = {
  couponCode: string;
  loyaltyIdentifier: string;
  loyaltyDraft: LoyaltyDraft;
};

export const approvalHeaders = (token: string | null | undefined) =>
  token ? { 'X-Approval-Token': token } : undefined;

/** The cart as it was when the cashier pressed. */
export type Sold = { cart: ActiveOrder; seller: Seller; benefits: Benefits };

export async function createOrder(
  sale: SaleProgress,
  { cart, seller, benefits: { loyaltyIdentifier } }: Sold,
  joinExisting?: boolean,
): Promise<string> {
  // A repeated attempt for the same cart goes on with the order that it has.
  if (sale.orderId) return sale.orderId;
  const { notes, overridePriceApprovalToken } = cart;
  const online = { notes, loyaltyIdentifier, joinExisting };
  const dto = cartOrderDto(sale.cartId, cart, seller, online);
  try {
    const headers = approvalHeaders(overridePriceApprovalToken);
    const { id, total } = await runMutation(createOrderMutation, { dto, headers });
    Object.assign(sale, { orderId: id, due: Number(total) });
    return id;
  } catch (error) {
    const { conflict, orderId } = refusalOf(error);
    // This refusal means that the server has an order under this cart id, say from an attempt
    // whose answer was lost. Its id comes with the refusal or is looked up; other errors go to the
    // caller.
    if (conflict !== 'ORDER_DUPLICATE_OFFLINE_ID') throw error;
    const known = orderId ?? (await findOrderId(send, { id: sale.cartId, order: dto }));
    // The flag set below makes payOrder ask for the tender's surcharge even where that is 0.
    await readAgain(sale, known);
    // After a restart nobody knows how far the earlier attempt got.
    sale.hasSurcharge = true;
    return known;
  }
}

export async function discountOrder(
  sale: SaleProgress,
  { cart: { discount } }: Sold,
  orderId: string,
) {
  if (!discount || sale.hasDiscount) return;
  // Cleared before the request: if the answer is lost, the old total may be wrong, and isPrepared
  // must not accept it.
  sale.due = null;
  await runMutation(applyDiscountMutation, {
    orderId,
    mode: discount.mode,
    value: discount.value,
    reason: discount.reason,
    offlineId: derivePaymentOfflineId(sale.cartId, 'adj'),
    headers: approvalHeaders(discount.approvalToken),
  });
  // Only after success. A repeated request carries the same offlineId, as that is derived from the
  // cart id.
  sale.hasDiscount = true;
}

/** What the customer has asked for, and the order hasn't got yet. */
function missingExtras(
  sale: SaleProgress,
  { couponCode, loyaltyIdentifier, loyaltyDraft }: Benefits,
) {
  // Trimmed, so that a blank typed behind a coupon that was taken doesn't make it a new one.
  const code = couponCode.trim();
  const identifier = loyaltyIdentifier.trim();
  const { intent } = loyaltyDraft;
  return {
    newCode: code === sale.coupon ? '' : code,
    redemption: intent && identifier && !sale.hasRedemption ? { identifier, intent } : null,
  };
}

/** Whether nothing but the payment is left to send. */
export function isPrepared(sale: SaleProgress, discount: CartDiscount | null, benefits: Benefits) {
  const { newCode, redemption } = missingExtras(sale, benefits);
  const hasDiscount = sale.hasDiscount || !discount;
  return sale.due !== null && hasDiscount && sale.hasExtras && !newCode && !redemption;
}

export async function applyExtras(sale: SaleProgress, { benefits }: Sold, orderId: string) {
  const { newCode, redemption } = missingExtras(sale, benefits);
  // The first run goes on even without coupon or redemption, because the promotions still have to
  // be applied.
  if (sale.hasExtras && !newCode && !redemption) return;

  sale.due = null;
  const result = await applyOrderExtras(
    { orderId, couponCode: newCode, hasLoyaltyRedeem: redemption !== null },
    {
      applyPromotions: async () => sale.hasExtras || applyOrderPromotions(orderId),
      async applyCoupon() {
        await applyOrderCode(orderId, newCode);
        // Noted at once, so that a failure further on doesn't send the same coupon again.
        sale.coupon = newCode;
      },
      async redeemLoyalty() {
        if (redemption) await runMutation(redeemLoyaltyMutation, { orderId, ...redemption });
        sale.hasRedemption = true;
      },
      fetchTotal: fetchDue,
    },
  );
  // `due` stays null here, so the order doesn't count as prepared.
  if (!result.ok) {
    throw new SaleProblem(
      'El cupón ya no se pudo aplicar (puede haber expirado). Quitalo y reintentá.',
    );
  }
  sale.due = result.payable;
  sale.hasExtras = true;
}
