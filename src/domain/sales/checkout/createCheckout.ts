import { createStore } from 'zustand';
import { extractErrorCode, extractErrorMessage } from '@/core/errors/errorMessage';
import { errorText } from '@/core/errors/errorText';
import { hapticError, hapticSuccess } from '@/core/haptics/haptics';
import { toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { keepBranchFor } from '@/core/session/changeBranch';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { KITCHEN_ROUND_LABEL } from '@/domain/orders/labels/kitchenRoundLabel';
import { isOfClosedOrder } from '@/domain/orders/orderQueries';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { actionErrorText, isApprovalRequiredError } from '../approvals/approvalErrors';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import { refusalOfLine } from '../cart/line-problems/refusalOfLine';
import { OFFLINE_PROMOTIONS_MISSING } from '../payments/offlineBlockTexts';
import { playChargeSound } from '../payments/playChargeSound';
import { discountProblem } from './begin/discountProblem';
import { findSeller } from './begin/findSeller';
import { isLeftByOther } from './begin/isLeftByOther';
import { sellAlone } from './begin/sellAlone';
import { type ApprovalRequest, createCheckoutApproval } from './checkoutApproval';
import {
  type ChargeFields,
  type CheckoutState,
  EMPTY_FIELDS,
  INITIAL_STATE,
  saleKeyOf,
} from './checkoutState';
import { RestInCart } from './earlier-attempts/RestInCart';
import { endSale } from './end/endSale';
import { printCart } from './end/printCart';
import { type OfflineSale, soldOffline } from './end/soldOffline';
import { tellCharged } from './end/tellCharged';
import { offlineTotal, runOfflineCheckout, runOfflineOpenTab } from './offline/offlineCheckout';
import {
  askForUnheardPayment,
  isSentAgain,
  whyPaidSaleWaits,
} from './offline/refuseUnheardPayment';
import { isSilence, sellEitherWay } from './offline/sellEitherWay';
import { isPrepared, isTakenBack, keptBenefits } from './order/orderBenefits';
import { isCreatedOtherwise, orderDetails } from './order/orderDetails';
import { type PreparedOrder, type PrepareOptions, prepareOrder } from './order/prepareOrder';
import { type Pay, payOrder, removeSurcharge, type Tender } from './payment/payOrder';
import { OtherTotal, refuseOtherTotal } from './payment/refuseOtherTotal';
import { sendRound } from './rounds/sendRound';
import { SaleProblem } from './SaleProblem';
import { currentSale, forgetSale, isOver, knownSale, saleAt } from './sale-record/currentSale';
import { noteSale } from './sale-record/noteSale';
import { rememberSent } from './sale-record/storeBeforeSending';
import type { SaleProgress } from './sale-record/types';

/*
 * What a charge goes through, each in its folder:
 *
 *   begin             who sells, while no other window of the app does
 *   earlier-attempts  what this cart was sent as before it changed is settled first
 *   order             the cart becomes an order, with its discount and what the customer is entitled to
 *   payment           the order is paid once, with the sum that was on the screen
 *   end               what was sold leaves the cart, or the cart is emptied and its order cancelled
 *
 * `offline` does all that without a network, and `rounds` adds the cart to an open order instead. Each
 * step notes in `sale-record` what has happened, and the next press, also after a crash, goes on from there.
 */

/** What the kitchen has to hear of. */
export type SoldTicket = {
  orderId: string;
  dishes?: PrintedOrder;
  tableLabel?: string | null;
  kind?: 'encargo' | 'delivery';
};

export type CheckoutCallbacks = {
  /** Awaited while the cart still holds what was sold, so that its ticket outlives the app, too. */
  keepTicket?: (ticket: SoldTicket) => Promise<unknown>;
  /** `sold` is the cart: the server's order may leave out what was chosen for a combo. */
  onSale?: (orderId: string, sold: PrintedOrder) => void;
  /** There is no order on the server yet, only this. */
  onOfflineSale?: (order: PrintedOrder, tableLabel: string | null) => void;
  onOfflineTab?: (order: PrintedOrder, tableLabel: string | null) => void;
  /** The cart may have joined an order that was open at its table. */
  onOpenTab?: (orderId: string, tableLabel: string | null, saved: PrintedOrder) => void;
  onRoundDelta?: (order: PrintedOrder, tableLabel: string | null, roundLabel: string) => void;
  /** The account of a round was paid before it came. The products are still in the cart. */
  onAccountClosed?: () => void;
};

/** What the screen knows when the cashier presses. */
export type Press = CheckoutCallbacks & {
  /** Null without any payment method, and where nothing is charged. */
  tender: Tender | null;
  /** Why this sale can't be made without network, if so. */
  offlineBlockedReason: string | null;
  /** Why it can't be saved, either. */
  offlineTabBlockedReason: string | null;
  offlinePaymentProblem: (amounts: readonly number[]) => string | null;
  /** A tender that costs nothing extra. */
  plainMethodId: string | undefined;
  pay: Pay;
};

/** Turns the cart into an order that is paid, saved or queued: once, however often it is pressed. */
export function createCheckout() {
  const store = createStore<CheckoutState>(() => INITIAL_STATE);
  const { getState, setState } = store;
  const approval = createCheckoutApproval(store);

  /** Once the cart or an entry changes, an error tells of something that isn't on the screen any more. */
  const forgetError = () => {
    if (!getState().isProcessing && getState().error) setState({ error: null });
  };
  useActiveOrderStore.subscribe((cart, earlier) => {
    forgetError();
    if (cart.tableId !== earlier.tableId && getState().joinTablePrompt) {
      setState({ joinTablePrompt: false });
    }
    // Whatever was entered for one customer is not for the next.
    if (cart.items.length === 0 && earlier.items.length > 0) setState(EMPTY_FIELDS);
  });

  /**
   * Takes over what the cashier enters. Without a coupon or points that its order took off, the cart becomes
   * another order.
   */
  function enter(fields: Partial<ChargeFields>) {
    const shown = getState();
    setState(fields);
    const sale = knownSale();
    const isOpen = sale && !sale.isPaid && !sale.isPartPaid;
    if (isOpen && isTakenBack(sale, shown, getState())) forgetSale();
    forgetError();
  }

  function fail(error: string): false {
    hapticError();
    setState({ error });
    return false;
  }

  function showTotal(asked: OtherTotal['asked'], methodId: string | null) {
    const saleKey = saleKeyOf(useActiveOrderStore.getState(), getState());
    setState({ asked: { ...asked, saleKey, methodId } });
  }

  /** Shows the total that the server asks for. `methodId` is the tender that was to pay all of it. */
  function stop(problem: SaleProblem, methodId: string | null = null): false {
    if (problem instanceof OtherTotal) showTotal(problem.asked, methodId);
    // The rest is the same customer's sale: all other entries belonged to what has been paid.
    if (problem instanceof RestInCart) {
      const { loyaltyIdentifier, pickedMethodId } = getState();
      setState({ ...EMPTY_FIELDS, loyaltyIdentifier, pickedMethodId });
    }
    return fail(problem.message);
  }

  /** One operation at a time: what is pressed meanwhile does nothing. */
  async function exclusively(work: () => Promise<boolean>): Promise<boolean> {
    if (getState().isProcessing) return false;
    setState({ isProcessing: true, error: null, joinTablePrompt: false });
    try {
      return await keepBranchFor(sellAlone(work));
    } finally {
      setState({ isProcessing: false });
    }
  }

  /**
   * The sale as it is on the screen. Its order keeps the customer, table and note that it was created with:
   * with others, the cart becomes another order. Null where the cashier has to see to something first, as once
   * some of it is paid: then they come back.
   */
  function shownSale(takeUp = currentSale): SaleProgress | null {
    const sale = takeUp();
    const problem = discountProblem(sale);
    if (problem) {
      fail(problem);
      return null;
    }
    // An account whose points were taken comes back to the sheet instead.
    const details = orderDetails(useActiveOrderStore.getState(), sale.redemption ?? getState());
    const waiterId = useCurrentUserStore.getState().user?.id ?? null;
    if (!sale.isSent || sale.isRefused) noteSale(sale, 'detailsEntered', details, waiterId);
    // Whoever goes on with it sells it in their own name.
    const isAnother = isLeftByOther(sale) || isCreatedOtherwise(sale, details);
    if (!isAnother) return sale;
    if (sale.isPartPaid && sale.createdWith) {
      const { loyaltyIdentifier, ...cart } = sale.createdWith;
      useActiveOrderStore.setState(cart);
      setState({ loyaltyIdentifier });
      fail(
        'Esta venta ya tiene una parte pagada, así que sigue con el cliente, la mesa y la nota de antes. Revisalos y cobrá de nuevo.',
      );
      return null;
    }
    forgetSale();
    return shownSale(takeUp);
  }

  /** What the order took off has to show before anybody pays. */
  function showKeptBenefits(sale: SaleProgress) {
    const kept = keptBenefits(sale, getState());
    if (!kept) return;
    setState(kept);
    throw new SaleProblem(
      `Esta venta ya tiene aplicado ${kept.loyaltyDraft ? 'el canje' : 'el cupón'}, y lo volvimos a poner. Revisá el total y cobrá de nuevo.`,
    );
  }

  /** Left to whoever can do without the service: a request that it doesn't answer. */
  async function prepare(
    options: PrepareOptions,
    request: ApprovalRequest,
  ): Promise<PreparedOrder | null> {
    setState({ error: null });
    try {
      const seller = findSeller();
      const sale = shownSale(() => saleAt(seller));
      if (!sale) return null;
      const sold = { seller, cart: useActiveOrderStore.getState(), benefits: getState() };
      if (!options.skipExtras) showKeptBenefits(sale);
      await rememberSent(sale);
      return await prepareOrder(sale, sold, options);
    } catch (error) {
      if (isSilence(error)) throw error;
      if (error instanceof SaleProblem) stop(error);
      else if (isApprovalRequiredError(error)) approval.request(request);
      else if (extractErrorCode(error) === 'TABLE_ALREADY_OCCUPIED') {
        setState({ joinTablePrompt: true });
      } else {
        setState({ error: refusalOfLine(error, errorText(error, { form: 'sentences' })) });
      }
      return null;
    }
  }

  async function finish(ticket?: SoldTicket, { keepTicket }: CheckoutCallbacks = {}) {
    if (ticket) await keepTicket?.(ticket);
    const ending = endSale();
    approval.cancel();
    setState(EMPTY_FIELDS);
    await ending;
  }

  function registerSale(orderId: string, sold: PrintedOrder, { onSale }: CheckoutCallbacks) {
    hapticSuccess();
    setState({ lastOrderId: orderId });
    onSale?.(orderId, sold);
  }

  function registerOfflineSale(sale: OfflineSale, { onOfflineSale }: CheckoutCallbacks) {
    hapticSuccess();
    onOfflineSale?.(sale.order, sale.tableLabel);
  }

  const charge = (press: Press) =>
    exclusively(async () => {
      playChargeSound();
      const { tender } = press;
      if (!tender) return fail('No hay métodos de pago configurados');
      return sellEitherWay(
        () => chargeOnline(press, tender),
        () => chargeOffline(press, tender),
      );
    });

  async function chargeOnline(press: Press, tender: Tender) {
    const resume = () => charge(press);
    const prepared = await prepare({}, { asker: 'charge', resume });
    if (!prepared) return false;
    try {
      await payOrder(prepared, tender, press.pay);
    } catch (error) {
      if (error instanceof SaleProblem) return stop(error, tender.methodId);
      // It may have been paid, so that no other sum takes its place when the promotions are out of reach.
      if (prepared.sale.paymentOfflineId) {
        const { amount, surcharge, methodId } = tender;
        showTotal({ base: toDecimal(amount).minus(surcharge).toNumber(), surcharge }, methodId);
      }
      return fail(actionErrorText(error, 'No se pudo cobrar. Revisá la conexión y reintentá.'));
    }
    const { isToldPaid } = prepared.sale;
    const sold = printCart(useActiveOrderStore.getState());
    await finish({ orderId: prepared.orderId, dishes: sold }, press);
    if (!isToldPaid) tellCharged(tender);
    registerSale(prepared.orderId, sold, press);
    return true;
  }

  async function chargeOffline(press: Press, tender: Tender) {
    const { offlineBlockedReason, plainMethodId } = press;
    const cart = useActiveOrderStore.getState();
    const sale = shownSale();
    if (!sale) return false;
    if (isOver(sale)) return finishOffline(press, soldOffline(sale, tender.amount));
    if (sale.isPaid) return stop(whyPaidSaleWaits(sale));
    if (tender.isGiftCard && !sale.giftCard) {
      return fail('Sin conexión no se puede cobrar con gift card: hay que verificar el saldo.');
    }
    // What the server took before the network went away is no obstacle any more.
    const isBlocked = !isPrepared(sale, cart.discount, getState());
    if (offlineBlockedReason && isBlocked) return fail(offlineBlockedReason);
    const { amount, isKnown } = offlineTotal(sale, tender, plainMethodId);
    const paymentProblem = press.offlinePaymentProblem([amount]);
    if (paymentProblem) return fail(paymentProblem);
    try {
      showKeptBenefits(sale);
      const { payment } = sale;
      askForUnheardPayment(sale, payment !== null && !isSentAgain(payment, tender));
      refuseOtherTotal(amount, null, tender);
    } catch (error) {
      // The sheet leaves out by itself what only the server could have taken off.
      const isOfSheet = error instanceof OtherTotal && !isKnown && !getState().asked;
      return isOfSheet
        ? fail(`${OFFLINE_PROMOTIONS_MISSING} Revisá el total y volvé a cobrar.`)
        : stop(error as SaleProblem, tender.methodId);
    }
    const sold = soldOffline(sale, amount);
    const problem = await runOfflineCheckout(tender, plainMethodId);
    if (problem) return fail(problem);
    tellCharged(tender);
    return finishOffline(press, sold);
  }

  async function finishOffline(press: Press, sold: OfflineSale) {
    await finish();
    registerOfflineSale(sold, press);
    return true;
  }

  const openTab = (press: Press, joinExisting?: boolean) =>
    exclusively(() =>
      sellEitherWay(
        () => openTabOnline(press, joinExisting),
        () => openTabOffline(press),
      ),
    );

  async function openTabOnline(press: Press, joinExisting?: boolean) {
    const resume = () => openTab(press, joinExisting);
    const options = { skipExtras: true, joinExisting };
    const prepared = await prepare(options, { asker: 'save', resume });
    if (!prepared) return false;
    const cart = useActiveOrderStore.getState();
    const saved = printCart(cart);
    if (!prepared.sale.isPaid) await removeSurcharge(prepared, press.plainMethodId);
    const { tableLabel } = cart;
    await finish({ orderId: prepared.orderId, dishes: saved, tableLabel }, press);
    // An earlier charge had arrived after all.
    if (prepared.sale.isPaid) registerSale(prepared.orderId, saved, press);
    else press.onOpenTab?.(prepared.orderId, tableLabel, saved);
    return true;
  }

  async function openTabOffline(press: Press) {
    const sale = shownSale();
    if (!sale) return false;
    const cart = useActiveOrderStore.getState();
    const isPlaced = sale.orderId !== null && (sale.hasDiscount || !cart.discount);
    if (press.offlineTabBlockedReason && !isPlaced) return fail(press.offlineTabBlockedReason);
    const problem = await runOfflineOpenTab(press.plainMethodId);
    if (problem) return fail(problem);
    await finish();
    press.onOfflineTab?.(printCart(cart), cart.tableLabel);
    return true;
  }

  /** The screen is gone. What is still at work goes on, and whoever comes back sees it. */
  function leave() {
    if (!getState().isProcessing) setState(INITIAL_STATE);
  }

  const confirmRound = ({ onRoundDelta, onAccountClosed }: Press) =>
    exclusively(async () => {
      const { tableId, tableLabel } = useActiveOrderStore.getState();
      try {
        const round = await sendRound();
        const isThere = round.tableId === tableId;
        onRoundDelta?.(round, isThere ? tableLabel : null, KITCHEN_ROUND_LABEL);
        return true;
      } catch (error) {
        if (error instanceof SaleProblem) {
          // The cart shows no errors, and only what the server refuses has a notice of its own.
          addToast({ title: error.message, color: 'danger' });
          return fail(error.message);
        }
        if (isOfClosedOrder(error)) {
          hapticError();
          onAccountClosed?.();
          return false;
        }
        const { title, description } = extractErrorMessage(error);
        return fail(description ?? title);
      }
    });

  return {
    store,
    enter,
    approval,
    exclusively,
    stop,
    shownSale,
    prepare,
    finish,
    registerSale,
    registerOfflineSale,
    charge,
    openTab,
    confirmRound,
    leave,
  };
}
