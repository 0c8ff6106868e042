/*
 * Takes the active cart through the app's checkout hooks: paid at once, split, opened as a tab,
 * kept for pickup or added to an open order. Openers run their hooks in a screen, wait where those
 * need loaded data, and return a desk whose ask gives what is due, whose press commits and whose
 * problem reads the error. The cart lives in a shared store, so an empty cart makes ask return
 * null. Hook values go stale after an action, so the code asks the screen for later ones before
 * relying on them.
 */
import { paymentMethodId } from '#demo/seed/catalog';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { SAMPLE_MEMBER } from '#demo/seed/loyalty';
import { queryClient } from '@/core/cache/queryClient';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { knownSeat } from '@/domain/room/tables/knownSeat';
import { openOrdersQuery } from '@/domain/room/tables/tableQueries';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { checkoutApproval } from '@/domain/sales/checkout/on-screen/checkoutStore';
import { useMaySaveRound } from '@/domain/sales/checkout/rounds/useMaySaveRound';
import { useSentCarts } from '@/domain/sales/checkout/sale-record/sentCarts';
import { usePosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { useChargeTotals } from '@/features/checkout/charge/useChargeTotals';
import { usePromotionPreview } from '@/features/checkout/charge/usePromotionPreview';
import { useSaveOrderModes } from '@/features/checkout/save/useSaveOrderModes';
import { useSplitPaymentFlow } from '@/features/checkout/split/useSplitPaymentFlow';
import { useTerminalPrinting } from '@/features/terminal/screen/useTerminalPrinting';
import { type OpenScreen, openScreen } from '../openScreen';
import type { Choice, Desk, Task } from './Desk';
import { paidOf, shareOut } from './shareOut';

/**
 * Turns points into the credit of the loyalty draft: 50 points give a credit of 500.
 */
const POINT_VALUE = 10;
const MANAGERS_PIN = '8642';

const hasLines = () => useActiveOrderStore.getState().items.length > 0;

/**
 * The sent cart is matched by the offline id under which the active order was committed, so what
 * was told about another cart does not count. No match gives false.
 */
function isToldPaid() {
  const { committedOfflineId } = useActiveOrderStore.getState();
  const { carts } = useSentCarts.getState();
  return carts.some((sale) => sale.cartId === committedOfflineId && sale.isToldPaid);
}

/**
 * The promotion preview needs the coupon and error of the checkout, and the totals need both, so
 * the hooks run in this order on one shared checkout.
 */
function useCharge() {
  const checkout = usePosCheckout();
  const totals = useChargeTotals(
    checkout,
    usePromotionPreview(checkout.couponCode, checkout.error),
  );
  return { checkout, totals };
}
type Charge = ReturnType<typeof useCharge>;

/**
 * Methods alone are not enough: enter selects a method and sets a tip as soon as this holds, so
 * surcharges and tips must be known too.
 */
const isReady = ({ checkout }: Charge) =>
  checkout.methods.length > 0 && checkout.surchargeByMethodId.size > 0 && checkout.tipsEnabled;

async function enter(
  screen: OpenScreen<Charge>,
  { method, tip, cash = 0, couponCode, points }: Choice,
) {
  await screen.until(isReady);
  await screen.after(({ checkout: entered }) => {
    entered.selectMethod(paymentMethodId(method));
    entered.setTip(tip);
    if (method === 'Gift card') entered.setGiftCardCode(SAMPLE_CARDS.full);
    // Coupon and points are touched only when the choice names them; nothing here clears what an
    // earlier choice entered.
    if (couponCode) entered.setCouponCode(couponCode);
    if (points) {
      entered.setLoyaltyIdentifier(SAMPLE_MEMBER);
      entered.setLoyaltyDraft({
        intent: { kind: 'POINTS', points },
        credit: points * POINT_VALUE,
      });
    }
  });
  await screen.settled();
  // Cash has to wait for the promotion, since the total it is measured against can still change
  // until then.
  await screen.until((charge) => !charge.totals.promotion.loading);
  await receive(screen, cash);
}

/** Whoever has handed over less than is due by now gives the rest. */
async function receive(screen: OpenScreen<Charge>, given = 0) {
  const { checkout, totals } = await screen.now();
  // The rounded total is the least that is entered: with 12345.6 due, 10000 given becomes "12346",
  // while 20000 given stays "20000".
  const received = String(Math.max(given, Math.round(totals.breakdown.grandTotal)));
  // Only cash takes an amount. When no sum is passed, an entry that already suffices stays, so the
  // call from press does not overwrite what enter put in.
  if (!checkout.isCashMethod || (given === 0 && totals.canCharge)) return;
  await screen.after((charge) => charge.checkout.setAmountReceived(received));
}

/** Whoever has the device now has not seen money that a colleague had begun to book. */
async function leaveMoney(screen: OpenScreen<{ checkout: Charge['checkout'] }>) {
  // No question gives false, so the press that led here counts as not done.
  const { moneyQuestion } = (await screen.settled()).checkout;
  return (await moneyQuestion?.answer(true)) ?? false;
}

/** A sale with one payment. */
export async function openChargeDesk({ choice }: Task): Promise<Desk> {
  const screen = openScreen(useCharge);
  if (hasLines()) await enter(screen, choice);
  return {
    async ask() {
      if (!hasLines()) return null;
      const { totals, checkout } = await screen.now();
      const sum = totals.breakdown.grandTotal;
      return { from: 'sale', sum, method: checkout.methodName ?? '', isToldPaid: isToldPaid() };
    },
    async press() {
      // A cash entry that falls short by now is filled up first; otherwise the wait for canCharge
      // below might not end.
      await receive(screen);
      const { checkout, totals } = await screen.until((charge) => charge.totals.canCharge);
      if (await checkout.checkout(totals.shown)) return true;
      // The view from before the attempt cannot show what the attempt brought up, so it is read
      // again. An approval request is answered with the PIN; failing that, an open money question
      // is answered.
      const { approvalAsker } = (await screen.settled()).checkout;
      return approvalAsker ? checkoutApproval.submitPin(MANAGERS_PIN) : leaveMoney(screen);
    },
    problem: async () => (await screen.settled()).checkout.error,
    choose: (next) => enter(screen, next),
  };
}

/** A sale that several people, or several tenders, pay. */
export async function openSplitDesk({ choice }: Task): Promise<Desk> {
  const screen = openScreen(() => {
    const charge = useCharge();
    const flow = useSplitPaymentFlow({ ...charge, total: charge.totals.total, onDone() {} });
    return { ...charge, flow };
  });

  async function share({ tip, parts = [] }: Choice) {
    await screen.until(isReady);
    // The tip goes in before the parts, because they divide the total as it stands with the tip.
    const { totals } = await screen.after(({ checkout }) => checkout.setTip(tip));
    await shareOut(screen, totals.total, parts);
  }
  if (hasLines()) await share(choice);
  return {
    async ask() {
      if (!hasLines()) return null;
      const { flow } = await screen.now();
      const paidParts = paidOf(flow);
      // Paid parts count with their tips: 3300 paid and 7000 still to charge make a sum of 10300.
      return { from: 'sale', sum: paidParts + flow.toCharge, method: '', paidParts };
    },
    async press() {
      const { flow } = await screen.until((shared) => shared.flow.totals.valid);
      return (await flow.confirm()) || leaveMoney(screen);
    },
    async problem() {
      const { flow, checkout } = await screen.settled();
      return flow.error ?? checkout.error;
    },
    choose: share,
  };
}

/** A cart that is paid later. */
export async function openTabDesk(): Promise<Desk> {
  const screen = openScreen(() => usePosCheckout(useTerminalPrinting().reactions));
  await screen.until(({ surchargeByMethodId }) => surchargeByMethodId.size > 0);
  // As a till knows it that is about to lose its network.
  await queryClient.fetchQuery(openOrdersQuery(useCurrentUserStore.getState().activeBranchId));
  return {
    ask: async () => (hasLines() ? NO_MONEY : null),
    async press() {
      // The seat is looked up in the query cache, which the fetch at opening has filled for the
      // active branch, so that fetch must come before any press.
      const seat = knownSeat(queryClient, useActiveOrderStore.getState().place.tableId);
      const { openTab } = await screen.now();
      if (await openTab({ seat })) return true;
      const { joinTablePrompt } = await screen.settled();
      // A second try with joinExisting is made only if the first one left a prompt to join the
      // table; the seat stays the same.
      return joinTablePrompt && openTab({ seat, joinExisting: true });
    },
    problem: async () => (await screen.settled()).error,
  };
}

/** A cart that is paid when its customer comes for it. */
export async function openPickupDesk(): Promise<Desk> {
  const screen = openScreen(() => {
    const checkout = usePosCheckout();
    return { ...useSaveOrderModes(checkout, () => {}), isReady: checkout.methods.length > 0 };
  });
  await screen.until(({ isReady }) => isReady);
  return {
    ask: async () => (hasLines() ? NO_MONEY : null),
    async press() {
      await (await screen.now()).createPickup();
      // The cart tells the outcome: it has to be empty after createPickup for the press to count
      // as done.
      return !hasLines();
    },
    problem: async () => (await screen.settled()).error,
  };
}

const useRound = () => {
  const { reactions } = useTerminalPrinting();
  return { ...usePosCheckout(reactions), maySave: useMaySaveRound() };
};

/** Further dishes for an order that is open. */
export async function openRoundDesk(): Promise<Desk> {
  const screen = openScreen(useRound);
  return {
    ask: async () => (hasLines() ? NO_MONEY : null),
    async press() {
      // The flag and both actions come from one view, so the action taken fits the state that the
      // flag describes.
      const { maySave, saveRound, confirmRound } = await screen.now();
      return maySave ? saveRound() : confirmRound();
    },
    problem: async () => (await screen.settled()).error,
  };
}

/**
 * Shared by the desks that take no money now. It may stand below them because their asks read it
 * only when called, after the module has loaded.
 */
const NO_MONEY = { from: 'nobody', sum: 0, method: '' };
