import type { MutationOptions } from '@tanstack/react-query';
import { isApprovalRequiredError } from '@/core/errors/approvalErrors';
import { busyText } from '@/core/errors/busyText';
import { mayBeDone, mayPassLater } from '@/core/errors/failedWrite';
import { formatCLP } from '@/core/money/money';
import { derivePaymentOfflineId } from '@/core/offline-ids/offlineIds';
import { runMutation } from '@/core/writes/runMutation';
import { fetchLoyaltyBalance } from '@/domain/guests/loyalty/loyaltyQueries';
import { redeemLoyaltyMutation } from '@/domain/guests/loyalty/redeemLoyalty';
import { dueOf } from '@/domain/orders/orderActions';
import { applyOrderCode, applyOrderPromotions, fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { approvalHeaders } from '../../approvals/approvalQueries';
import { cartDiscountAmount, cartSubtotal } from '../../cart/cartTotals';
import { type SentFor, sentDiscount } from '../../cart/sentDiscount';
import type { ActiveOrder, CartDiscount } from '../../cart/types';
import {
  applyDiscountMutation,
  type OrderDiscount,
  sendDiscount,
} from '../../discounts/discountQueries';
import { isTakenOff } from '../../requests/isTakenOff';
import { send } from '../../requests/send';
import { SaleProblem } from '../../SaleProblem';
import { noteSale } from '../sale-record/noteSale';
import { orderedAs } from '../sale-record/orderedAs';
import { isOthersToo } from '../sale-record/standing';
import { rememberSent } from '../sale-record/storeBeforeSending';
import type { SaleProgress } from '../sale-record/types';
import type { Benefits, Sold } from './types';

/**
 * Without an answer, the sale tries again or goes to the queue, and there is no failure to tell. The sheet says itself
 * when the service is busy.
 */
const withoutOutageNotice = <Result, Input>(
  mutation: MutationOptions<Result, Error, Input>,
): MutationOptions<Result, Error, Input> => ({
  ...mutation,
  onError: (error, ...details) =>
    mayBeDone(error) || busyText(error) ? undefined : mutation.onError?.(error, ...details),
});

const sentFor = ({ discount, items }: Pick<ActiveOrder, 'discount' | 'items'>, order?: SentFor) =>
  discount && sentDiscount(discount, cartSubtotal(items), order);

const textOf = ({ mode, value }: Pick<CartDiscount, 'mode' | 'value'>) => `${mode} ${value}`;

/** By which an order can be told that has this discount. */
export function discountAsSent(cart: Pick<ActiveOrder, 'discount' | 'items'>): string | null {
  const sent = sentFor(cart);
  return sent && textOf(sent);
}

/** What is known of an order whose bill is to be lowered. */
export type ToLower = Pick<PosOrder, 'id'> & Partial<Pick<PosOrder, 'discountTotal'>>;

export async function discountOrder(
  sale: SaleProgress,
  { cart }: Pick<Sold, 'cart'>,
  order: ToLower,
  isPaidLater = false,
) {
  const sentTo = { isOthersToo: isOthersToo(sale), isPaidLater };
  const discount = sale.hasDiscount ? null : sentFor(cart, sentTo);
  if (!discount) return;
  const { mode, value, reason, approvalToken } = discount;
  if (value > 0) {
    // Where the cart has grown since its order was made, that may have its discount already.
    const offlineId = derivePaymentOfflineId(orderedAs(sale), 'adj');
    const amount = cartDiscountAmount(discount, cartSubtotal(cart.items)).toNumber();
    const passIfThere = await beginLowering(sale, order, { by: offlineId, amount });
    const mutation = {
      ...applyDiscountMutation,
      mutationFn: (sent: OrderDiscount) => sendDiscount(sent).catch(passIfThere),
    };
    const headers = approvalHeaders(approvalToken);
    const sent = { orderId: order.id, mode, value, reason, offlineId, headers };
    await runMutation(withoutOutageNotice(mutation), sent);
  }
  noteSale(sale, 'discountApplied', discountAsSent(cart));
}

/**
 * To be called before the order is asked to take something off. Answers what to do with a refusal: it passes where
 * the order has that already, because the answer got lost.
 */
async function beginLowering(
  sale: SaleProgress,
  { id, discountTotal }: ToLower,
  { by, amount }: { by: string; amount: number },
) {
  const isFirst = sale.lowering?.by !== by;
  if (isFirst) {
    const before = discountTotal ?? (await fetchOrderById(id)).discountTotal;
    noteSale(sale, 'loweringBegun', { by, before: Number(before ?? 0), amount });
  }
  noteSale(sale, 'totalChanging');
  // After a restart, nobody else knows what had come off before.
  await rememberSent(sale);
  // The cart may have grown since it was first asked for.
  const asked = sale.lowering ?? { before: 0, amount };
  return async (refusal: unknown) => {
    const isNew = isFirst && isApprovalRequiredError(refusal);
    if (isNew || !(await isTakenOff(send, refusal, id, asked))) throw refusal;
  };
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

/** Takes off the bill what the customer is entitled to. */
export async function applyOrderExtras(sale: SaleProgress, { benefits }: Sold, orderId: string) {
  const { newCode, redemption } = missingExtras(sale, benefits);
  if (sale.hasExtras && !newCode && !redemption) return;

  noteSale(sale, 'totalChanging');
  // Nobody has asked for the promotions, so a sale never fails for them.
  let changed = sale.hasExtras
    ? undefined
    : await applyOrderPromotions(orderId).catch(() => undefined);
  if (newCode) {
    const order = { id: orderId, discountTotal: changed?.discountTotal };
    const passIfThere = await beginLowering(sale, order, { by: newCode, amount: 0 });
    changed = await applyOrderCode(orderId, newCode)
      .catch((refusal) => passIfThere(refusal).then(() => undefined))
      .catch((error) => {
        if (mayPassLater(error)) throw error;
        throw new SaleProblem(
          'El cupón ya no se pudo aplicar (puede haber expirado). Quitalo y reintentá.',
        );
      });
    noteSale(sale, 'couponTaken', newCode);
  }
  // The guest waits for each answer, so that nobody asks for a total that the last one brought.
  const readDue = async () =>
    dueOf(changed?.total === undefined ? await fetchOrderById(orderId) : changed);
  if (redemption) {
    const { identifier: loyaltyIdentifier } = redemption;
    const { loyaltyDraft } = benefits;
    // Asked again, the same order takes them only once.
    if (sale.loyaltyBefore?.cartId !== sale.cartId) {
      refuseWaste(loyaltyDraft.credit, await readDue());
      await refuseSecondRedemption(sale, loyaltyIdentifier);
    }
    await runMutation(withoutOutageNotice(redeemLoyaltyMutation), { orderId, ...redemption });
    changed = undefined;
    noteSale(sale, 'pointsRedeemed', { loyaltyIdentifier, loyaltyDraft });
  }
  noteSale(sale, 'extrasApplied', await readDue());
}

/** A discount may have lowered the bill since the points were entered: the guest would lose what is too much. */
function refuseWaste(credit: number, due: number) {
  if (credit - due < 1) return;
  throw new SaleProblem(
    `Quedan por pagar ${formatCLP(due)}, y el canje es de ${formatCLP(credit)}: el cliente perdería la diferencia. Bajalo en "Fidelización" y cobrá de nuevo.`,
  );
}

/**
 * A cart that changes after a redemption becomes another order. That one takes points only once those of
 * the first order, which is cancelled, are back: whether and when they are is up to the server.
 */
async function refuseSecondRedemption(sale: SaleProgress, identifier: string) {
  const { cartId, loyaltyBefore: before } = sale;
  const { points, cashbackBalance } = await fetchLoyaltyBalance(identifier);
  const now = { cartId, identifier, points, cashback: Number(cashbackBalance) };
  const isMissing =
    before?.identifier === identifier &&
    (now.points < before.points || now.cashback < before.cashback);
  if (isMissing) {
    throw new SaleProblem(
      'El cobro anterior usó puntos de este cliente, y todavía no volvieron a su cuenta. Reintentá en un momento, o quitá el canje para cobrar sin él.',
    );
  }
  noteSale(sale, 'balanceRead', now);
  await rememberSent(sale);
}
