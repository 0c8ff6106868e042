/*
 * Charges the cart in several parts, over the network or into the offline queue. Data comes from
 * the split that useSplitEntry holds; confirm checks it, settles whose an unanswered part is, and
 * hands chargeOnline and chargeOffline to sellEitherWay. Each way reads the lines afresh through
 * linesByNow, because parts may have been sent or paid since the last render. A way that succeeds
 * finishes the checkout first, registers the sale after that and returns true, which is what lets
 * endWith call onDone.
 */
import { mayBeDone } from '@/core/errors/failedWrite';
import { readCardEarly } from '@/domain/guests/gift-cards/earlyReadings';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { mayBeSoldAnew } from '@/domain/sales/checkout/earlier-attempts/sellAnew';
import { printedCart, soldOffline } from '@/domain/sales/checkout/end/printedCart';
import { tellCharged, tellLeftTo } from '@/domain/sales/checkout/end/tellCharged';
import { asItIsNow } from '@/domain/sales/checkout/offline/needService';
import {
  type OfflineSplit,
  runOfflineSplit,
} from '@/domain/sales/checkout/offline/offlineCheckout';
import { sellEitherWay } from '@/domain/sales/checkout/offline/sellEitherWay';
import {
  askAboutUnanswered,
  whyPaidSaleWaits,
} from '@/domain/sales/checkout/offline/unansweredPayment';
import { askWhoTookIt } from '@/domain/sales/checkout/on-screen/askWhoTookIt';
import { exclusively, stop } from '@/domain/sales/checkout/on-screen/checkoutStore';
import { saleOnScreen } from '@/domain/sales/checkout/on-screen/saleOnScreen';
import { stopOffline } from '@/domain/sales/checkout/on-screen/stopOffline';
import { isPrepared } from '@/domain/sales/checkout/order/orderBenefits';
import { processPayment } from '@/domain/sales/checkout/payment/processPayment';
import { refuseOthersCharge } from '@/domain/sales/checkout/payment/refuseOthersCharge';
import {
  dueBeforeSurcharge,
  refuseOtherBase,
  refuseOtherRest,
} from '@/domain/sales/checkout/payment/refuseOtherTotal';
import { colleagueWith } from '@/domain/sales/checkout/payment/whoTookIt';
import { prepareSale } from '@/domain/sales/checkout/prepareSale';
import { totalWithoutService } from '@/domain/sales/checkout/sale-record/agreedPromotions';
import { currentSale, isOver } from '@/domain/sales/checkout/sale-record/currentSale';
import type { SaleProgress } from '@/domain/sales/checkout/sale-record/types';
import type { PosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { paidParts } from '@/domain/sales/payments/paidParts';
import { playChargeSound } from '@/domain/sales/payments/playChargeSound';
import { tellBalanceLeft } from '@/domain/sales/payments/tellBalanceLeft';
import type { SplitLine, Taker } from '@/domain/sales/payments/types';
import type { SaleProblem } from '@/domain/sales/SaleProblem';
import { changeBegunSplit, linesByNow, useBegunSplit } from './begunSplit';
import { openParts } from './openParts';
import { paySplit } from './paySplit';
import { isPaidAnew } from './sentParts';
import { kindOfLine } from './splitLine';
import { useSplitEntry } from './useSplitEntry';

type SplitPayment = {
  checkout: PosCheckout;
  /** What there is to share out, without surcharges and tip. */
  total: number;
  onDone: () => void;
};

/**
 * Surcharges are still in this sum, so chargeOffline takes them off before it compares the rest.
 */
const sumOf = ({ parts }: OfflineSplit) => parts.reduce((sum, { amount }) => sum + amount, 0);
/**
 * The largest single part, not the sum: parts of 5000 and 3000 give 5000. With no open part
 * Math.max gives -Infinity, not 0.
 */
const mostOf = ({ parts }: OfflineSplit) => Math.max(...parts.map(({ amount }) => amount));

/** Those that were made with a network, and those that go into the queue. */
const allPayments = (lines: readonly SplitLine[], { parts }: OfflineSplit) => [
  ...lines.flatMap(({ isPaid, sent }) => (isPaid && sent ? sent : [])),
  ...parts.map(({ methodId, ...payment }) => ({ ...payment, paymentMethodId: methodId })),
];

/** The cart, paid with several tenders. */
export function useSplitPaymentFlow({ checkout, total, onDone }: SplitPayment) {
  const kept = { begun: useBegunSplit(), changeBegun: changeBegunSplit };
  const { form, split, begin, fail, explain } = useSplitEntry(checkout, total, kept);
  const { types, shownTotal, tip } = split;
  // What was given back is taken off first: 10000 shown with 1500 given back is told as 8500, plus
  // the tip.
  const tell = ({ givenBack }: SaleProgress) =>
    tellCharged({ amount: shownTotal - givenBack, tip, cash: 0 });

  // Paid lines count as null, since nothing more is asked of the service for them; the first
  // unpaid line with a need decides.
  const whatNeedsService = (lines: readonly SplitLine[]) =>
    lines
      .map((line) => (line.isPaid ? null : kindOfLine(line, types)?.needsService))
      .find(Boolean) ?? null;

  async function confirm(): Promise<boolean> {
    if (!begin()) return false;
    // A part that was sent but isn't known to be paid may have been taken, so this is settled
    // before anything else is charged.
    const unheardOf = linesByNow(split.lines).find(({ sent, isPaid }) => sent && !isPaid)?.sent;
    const colleague = await colleagueWith(unheardOf);
    if (colleague) {
      // If it was no colleague, confirm starts from the top and reads the lines again instead of
      // going on with old ones.
      const answer = (isColleague: boolean) =>
        isColleague ? leaveToColleague(colleague) : confirm();
      return askWhoTookIt({ colleague, sum: form.toCharge, answer });
    }
    const blockedReason = checkout.offlineBlockedReason ?? whatNeedsService(split.lines);
    return endWith(() => sellEitherWay(chargeOnline, chargeOffline, blockedReason));
  }

  // onDone waits until exclusively has resolved, and a charge that returns false never reaches it.
  async function endWith(charge: () => Promise<boolean>) {
    const isDone = await exclusively(charge);
    if (isDone) onDone();
    return isDone;
  }

  async function chargeOnline(): Promise<boolean> {
    // The split of this closure stays as it was rendered, also when chargeOnline calls itself
    // below; linesByNow brings in what was sent or paid meanwhile.
    const byNow = { ...split, lines: linesByNow(split.lines) };
    const payment = mostOf(openParts(byNow));
    // Not awaited, so the cards are being read while the sale is prepared.
    for (const { giftCardCode, isPaid } of byNow.lines) {
      if (giftCardCode && !isPaid) readCardEarly(giftCardCode);
    }
    const sale = await prepareSale(
      { shownBase: total, payment },
      { asker: 'split', resume: confirm },
    );
    // The checkout has said why, or asks for an approval.
    if (!sale) return false;
    try {
      await paySplit(sale, byNow, processPayment);
    } catch (failure) {
      // The order matters: a charge that may have gone through is thrown on before a new attempt
      // is considered, because selling anew could take the money twice.
      if (mayBeDone(failure)) throw failure;
      if (await mayBeSoldAnew(sale, failure)) return chargeOnline();
      return explain(failure, stop);
    }
    // Taken before finishCheckout, and used after it. The comparison below lets differences under
    // 1 pass: 10500 paid where 10000 was shown counts as more, 10000.40 doesn't.
    const { isToldPaid } = sale;
    // A part without an answer may have been in before the total fell.
    const isMoreThanShown = paidParts(sale.parts) - (shownTotal + tip) >= 1;
    // Copied while the cart still has its lines, as registerSale needs them after the checkout is
    // finished.
    const sold = printedCart(useActiveOrderStore.getState());
    await checkout.finishCheckout({ orderId: sale.orderId, dishes: sold });
    playChargeSound();
    if (!isToldPaid) tell(sale);
    checkout.registerSale(sale.orderId, sold);
    if (isMoreThanShown) void tellBalanceLeft(sale.orderId);
    return true;
  }

  async function chargeOffline() {
    const sale = saleOnScreen();
    if (!sale) return false;
    const { discount } = useActiveOrderStore.getState();
    const lines = linesByNow(split.lines);
    const due = openParts({ ...split, lines });
    // Put together before anything is queued, from the parts paid online and those still due: 4000
    // paid and 6000 open are both in the record.
    const sold = soldOffline(sale, shownTotal, { payments: allPayments(lines, due), change: 0 });
    // A sale that is over has nothing left to queue, so it is only finished. One that is paid but
    // not over has to wait instead.
    if (isOver(sale)) return finishOffline(sold);
    if (sale.isPaid) return stop(whyPaidSaleWaits(sale));
    const needsService = whatNeedsService(lines);
    if (needsService && !sale.giftCard) return fail(asItIsNow(needsService));
    // What the server took before the network went away is no obstacle any more.
    if (checkout.offlineBlockedReason && !isPrepared(sale, discount, checkout)) {
      return fail(checkout.offlineBlockedReason);
    }
    // These checks throw, and all of them come before runOfflineSplit, so a refusal leaves nothing
    // in the queue.
    try {
      await refuseOthersCharge({ amount: mostOf(due), waiterId: sale.waiterId });
      askAboutUnanswered(sale, isPaidAnew(sale, lines));
      refuseOtherBase(sale, total, totalWithoutService(sale));
      // An unanswered part is due as it was sent, and a new discount is not in what the service has said.
      const isRestKnown =
        lines.every(({ sent, isPaid }) => isPaid || !sent) && (sale.hasDiscount || !discount);
      // Open parts of 6000 and 4200 with a surcharge of 200 are compared as 10000, because the
      // total is without surcharges too.
      if (isRestKnown) refuseOtherRest(sale, total, sumOf(due) - due.surcharge);
    } catch (problem) {
      return stopOffline(problem as SaleProblem, dueBeforeSurcharge(sale) !== null);
    }
    // Here a problem is returned, not thrown; the checkout stays unfinished then.
    const problem = await runOfflineSplit(due, checkout.plainMethodId);
    if (problem) return fail(problem);
    tell(sale);
    return finishOffline(sold);
  }

  // The open parts are queued with the colleague as their taker, and the notice says so instead of
  // telling a charge.
  const leaveToColleague = (colleague: Taker) =>
    endWith(async () => {
      const lines = linesByNow(split.lines);
      const due = openParts({ ...split, lines });
      const paid = { payments: allPayments(lines, due), change: 0 };
      const sold = soldOffline(currentSale(), shownTotal, paid);
      const problem = await runOfflineSplit(due, checkout.plainMethodId, colleague);
      if (problem) return fail(problem);
      tellLeftTo(colleague);
      return finishOffline(sold);
    });

  // No order id is passed on, unlike online. The result is true so that callers can return it as
  // their own.
  async function finishOffline(sold: Parameters<PosCheckout['registerOfflineSale']>[0]) {
    await checkout.finishCheckout();
    checkout.registerOfflineSale(sold);
    return true;
  }

  return { ...form, confirm };
}
