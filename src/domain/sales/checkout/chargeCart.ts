import { actionErrorText } from '@/core/errors/approvalErrors';
import { busyText } from '@/core/errors/busyText';
import { mayBeDone } from '@/core/errors/failedWrite';
import { toDecimal } from '@/core/money/money';
import { readCardEarly } from '@/domain/guests/gift-cards/earlyReadings';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import { changeFrom, noteChangeGiven } from '../payments/changeGiven';
import { playChargeSound } from '../payments/playChargeSound';
import { detailsOf, type PaymentDetailName } from '../payments/tender/paymentDetails';
import type { Taker } from '../payments/types';
import { SaleProblem } from '../SaleProblem';
import { mayBeSoldAnew } from './earlier-attempts/sellAnew';
import { printedCart, type SoldOffline, soldOffline } from './end/printedCart';
import { tellCharged, tellLeftTo } from './end/tellCharged';
import { asItIsNow } from './offline/needService';
import { runOfflineCheckout } from './offline/offlineCheckout';
import { offlineTotal } from './offline/offlineTotal';
import { sellEitherWay } from './offline/sellEitherWay';
import { askAboutUnanswered, isSentAgain, whyPaidSaleWaits } from './offline/unansweredPayment';
import { askWhoTookIt } from './on-screen/askWhoTookIt';
import { checkoutStore, exclusively, fail, stop } from './on-screen/checkoutStore';
import { finishSale, registerOfflineSale, registerSale } from './on-screen/finishSale';
import { saleOnScreen } from './on-screen/saleOnScreen';
import { showKeptBenefits } from './on-screen/showKeptBenefits';
import { stopOffline } from './on-screen/stopOffline';
import { isPrepared } from './order/orderBenefits';
import type { Press } from './Press';
import { payOrder, type Tender } from './payment/payOrder';
import { processPayment } from './payment/processPayment';
import { refuseOthersCharge } from './payment/refuseOthersCharge';
import { refuseOtherTotal } from './payment/refuseOtherTotal';
import { colleagueWith } from './payment/whoTookIt';
import { prepareSale } from './prepareSale';
import { currentSale, isOver, knownSale } from './sale-record/currentSale';
import type { SaleProgress } from './sale-record/types';

/*
 * What a charge goes through, each in its folder:
 *
 *   begin             who sells, while no other window of the app does
 *   earlier-attempts  what this cart was sent as before it changed is settled first
 *   order             the cart becomes an order, with its discount and what the customer is entitled to
 *   payment           the order is paid once, with the sum that was on the screen
 *   end               what was sold leaves the cart, and people hear of it
 *
 * `offline` does all that without a network, or when the service gives no answer (`offline/sellEitherWay.ts`);
 * `openTab` saves the cart instead, and `rounds` adds it to an open order. What is emptied unsold is `given-up`:
 * its order is cancelled. Each step notes in `sale-record` what has happened, and the next press, also after a
 * crash, goes on from there. What only its own branch can finish waits there while others sell
 * (`sale-record/unfinishedCart.ts`). `on-screen` is what the sheets show of all this.
 *
 * An account, and a part of a divided bill, has its order already: `account` reads what is due, and `payment`
 * goes on as with a cart. `payment/whatIsCharged.ts` holds what differs. Two charges are one request of the
 * service and have no payment of their own to send: a whole table, whose answer tells of each of its orders
 * (`domain/room/tables/settleTable.ts`), and a prepaid web order, which is made by being paid
 * (`domain/orders/online/onlineOrderWrites.ts`).
 */

/** Turns the cart into an order that is paid or queued: once, however often it is pressed. */
export const chargeCart = (press: Press, tender: Tender): Promise<boolean> =>
  exclusively(async () => {
    playChargeSound();
    const colleague = await colleagueWith(sentBefore(tender));
    if (colleague) {
      const answer = (isColleague: boolean) =>
        isColleague ? leaveToColleague(press, tender, colleague) : chargeCart(press, tender);
      const sum = toDecimal(tender.amount).plus(tender.tip).toNumber();
      return askWhoTookIt({ colleague, sum, answer });
    }
    return sellEitherWay(
      () => chargeOnline(press, tender),
      () => chargeOffline(press, tender),
      press.offlineBlockedReason ?? tender.needsService,
    );
  });

async function chargeOnline(press: Press, tender: Tender) {
  const resume = () => chargeCart(press, tender);
  if (tender.giftCardCode) readCardEarly(tender.giftCardCode);
  const sale = await prepareSale(
    { payment: tender.amount, missing: tender.missing },
    { asker: 'charge', resume },
  );
  if (!sale) return false;
  try {
    await payOrder(sale, tender, processPayment);
  } catch (error) {
    // Whether or not it has arrived, the queue goes on with it under its id.
    if (mayBeDone(error)) throw error;
    if (await mayBeSoldAnew(sale, error)) return chargeOnline(press, tender);
    if (error instanceof SaleProblem) return stop(error, tender.methodId);
    const fallback = busyText(error) ?? 'No se pudo cobrar. Revisá la conexión y reintentá.';
    return fail(actionErrorText(error, fallback));
  }
  const paid = whatHasPaid(sale, tender);
  const sold = printedCart(useActiveOrderStore.getState());
  const onSold = () => {
    press.onSold?.();
    if (!paid) return;
    tellCharged(paid);
    noteChangeGiven(sale.orderId, paid.amount + paid.tip, paid.cash);
  };
  await finishSale({ orderId: sale.orderId, dishes: sold }, { ...press, onSold });
  registerSale(sale.orderId, sold, press);
  return true;
}

async function chargeOffline(press: Press, tender: Tender) {
  const { offlineBlockedReason, plainMethodId } = press;
  const cart = useActiveOrderStore.getState();
  const sale = saleOnScreen();
  if (!sale) return false;
  if (isOver(sale)) {
    const paid = whatHasPaid(sale, tender);
    if (paid) tellCharged(paid);
    return finishOffline(press, soldOffline(sale, tender.amount, paid && paidWith(paid)));
  }
  if (sale.isPaid) return stop(whyPaidSaleWaits(sale));
  if (tender.needsService && !sale.giftCard) return fail(asItIsNow(tender.needsService));
  if (tender.missing) return fail(tender.missing);
  // What the server took before the network went away is no obstacle any more.
  const isBlocked = !isPrepared(sale, cart.discount, checkoutStore.getState());
  if (offlineBlockedReason && isBlocked) return fail(offlineBlockedReason);
  const { amount, isKnown } = offlineTotal(sale, tender, plainMethodId);
  try {
    await refuseOthersCharge({ amount, waiterId: sale.waiterId });
    showKeptBenefits(sale);
    const { payment } = sale;
    askAboutUnanswered(sale, payment !== null && !isSentAgain(payment, tender));
    refuseOtherTotal(amount, null, tender);
  } catch (error) {
    return stopOffline(error as SaleProblem, isKnown, tender.methodId);
  }
  const sold = soldOffline(sale, amount, paidWith({ ...tender, amount }));
  const problem = await runOfflineCheckout(tender, plainMethodId);
  if (problem) return fail(problem);
  tellCharged(tender);
  return finishOffline(press, sold);
}

type Paid = Pick<Tender, 'methodId' | 'amount' | 'tip' | 'cash' | PaymentDetailName>;

/** What was sent before a restart may not be what the screen shows. Nothing where somebody else has paid the sale. */
function whatHasPaid({ isToldPaid, payment }: SaleProgress, tender: Tender): Paid | undefined {
  if (!isToldPaid) return tender;
  if (!payment) return undefined;
  const { paymentMethodId: methodId, amount, tip = 0, amountTendered: cash = 0 } = payment;
  return { ...detailsOf(payment), methodId, amount, tip, cash };
}

const paidWith = ({ cash, ...payment }: Paid) => ({
  payments: [{ ...payment, paymentMethodId: payment.methodId }],
  change: changeFrom(cash, payment.amount + payment.tip),
});

/** The payment in sight, where it was sent already and nobody has heard of it. */
function sentBefore(tender: Tender) {
  const { payment, paymentOfflineId } = knownSale() ?? {};
  const isUnanswered = payment && payment.offlineId === paymentOfflineId;
  return isUnanswered && isSentAgain(payment, tender) ? payment : null;
}

const leaveToColleague = (press: Press, tender: Tender, colleague: Taker) =>
  exclusively(async () => {
    const sold = soldOffline(currentSale(), tender.amount, paidWith(tender));
    const problem = await runOfflineCheckout(tender, press.plainMethodId, colleague);
    if (problem) return fail(problem);
    tellLeftTo(colleague);
    return finishOffline(press, sold);
  });

async function finishOffline(press: Press, sold: SoldOffline) {
  await finishSale(undefined, { onSold: press.onSold });
  registerOfflineSale(sold, press);
  return true;
}
