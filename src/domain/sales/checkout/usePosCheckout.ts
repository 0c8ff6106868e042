/*
 * Ties the checkout store, the payment form and the loyalty draft into one object that the
 * terminal's sheets read and call. What is typed is kept in `checkoutStore`, mostly written
 * through `enter`, and read back on the next render. The actions hand a `Press` to `chargeCart`,
 * `openTab`, `confirmRound` or `saveRound`, while what follows a sale goes to the finishing
 * functions with the callbacks alone. Effects bind the store to the life of the screen and to the
 * connection.
 */
import { useEffect } from 'react';
import { useStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import { toDecimal } from '@/core/money/money';
import { isSameIdentifier } from '@/domain/guests/loyalty/identifierSpellings';
import type { LoyaltyDraft } from '@/domain/guests/loyalty/loyaltyDraft';
import { EMPTY_LOYALTY_DRAFT } from '@/domain/guests/loyalty/loyaltyDraft';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import { searchTyped, useLoyaltyAutoIdentifier } from '../cart/useLoyaltyAutoIdentifier';
import { useIsOnline } from '../offline-queue/sending/offlineQueue';
import { whyNotCharged } from '../payments/tender/isTenderComplete';
import { tenderFieldsOf } from '../payments/tender/tenderFields';
import { useTender } from '../payments/tender/useTender';
import { chargeCart } from './chargeCart';
import { handOnUnheard } from './earlier-attempts/unansweredCharge';
import { cancelGivenUp } from './given-up/giveUpSale';
import { useOfflineBlockedReason } from './offline/useOfflineBlockedReason';
import { type CheckoutState, saleKeyOf } from './on-screen/checkoutState';
import { checkoutStore, enter, leaveCheckout } from './on-screen/checkoutStore';
import {
  type CheckoutCallbacks,
  finishSale,
  registerOfflineSale,
  registerSale,
  type SoldTicket,
} from './on-screen/finishSale';
import { takeUpBenefits } from './on-screen/loweredTotal';
import { openTab, saveRound, type TabPlace } from './openTab';
import type { Press } from './Press';
import type { Tender } from './payment/payOrder';
import { confirmRound } from './rounds/confirmRound';

/** What the charge sheet asks for, as the cashier sees it when pressing. */
type CartCharge = Pick<Tender, 'amount' | 'surcharge' | 'cash'>;

/**
 * Stands in for the reason of `whyNotCharged` when the list of methods is empty.
 */
const NO_METHODS = 'No hay métodos de pago configurados';

/** What is `missing` then holds the payment up, and nothing that was paid before. */
const NO_METHOD: Omit<Tender, keyof CartCharge | 'missing'> = {
  methodId: '',
  tip: 0,
  isCash: false,
  needsService: null,
  giftCardCode: '',
};

/** The terminal's checkout. Its sheets show what it does. */
export function usePosCheckout(callbacks: CheckoutCallbacks = {}) {
  // The selector takes the whole state. `useShallow` keeps the former object while its top-level
  // fields are equal, so writing the same values again draws nothing anew.
  const state = useStore(
    checkoutStore,
    useShallow((fields: CheckoutState) => fields),
  );
  // `leaveCheckout` is returned, not called: React runs it when the screen goes. The empty list
  // keeps both to one mount.
  useEffect(() => {
    takeUpBenefits();
    return leaveCheckout;
  }, []);
  const isOnline = useIsOnline();
  // Runs on mount when already online, and again whenever the connection comes back.
  useEffect(() => {
    if (!isOnline) return;
    void cancelGivenUp();
    // Asks the store for its present value instead of the rendered one. While a charge is being
    // processed, earlier unanswered ones are not touched.
    if (!checkoutStore.getState().isProcessing) void handOnUnheard();
  }, [isOnline]);
  const { setState } = checkoutStore;
  // Without the rest of the state: a press changes that, and the methods needn't be drawn anew for it.
  const fields = useStore(checkoutStore, useShallow(tenderFieldsOf));
  // The form gets its values from the store and `enter` to write with, so this hook keeps no
  // second copy of them.
  const tender = useTender({ occasion: 'cart' }, fields, enter);
  const { couponCode, loyaltyDraft, loyaltyIdentifier, asked } = state;
  const blocked = useOfflineBlockedReason(couponCode, loyaltyDraft.credit);
  // An amount asked by the server holds for one sale key. Once the cart or the typed fields give
  // another key, the answer no longer matches and `asked` below turns null.
  const isAsked = useActiveOrderStore((cart) => asked?.saleKey === saleKeyOf(cart, state));

  // Another spelling of the same identifier keeps the loyalty draft. A different one empties the
  // draft in the same write, so the benefits of one guest never stand beside the identifier of
  // another.
  function setLoyaltyIdentifier(identifier: string) {
    const isSame = isSameIdentifier(identifier, checkoutStore.getState().loyaltyIdentifier);
    if (isSame) setState({ loyaltyIdentifier: identifier });
    else enter({ loyaltyIdentifier: identifier, loyaltyDraft: EMPTY_LOYALTY_DRAFT });
  }
  useLoyaltyAutoIdentifier(loyaltyIdentifier, setLoyaltyIdentifier);

  // Built at the moment of pressing. `blocked` is spread after the callbacks, so its keys win
  // where both have one.
  const press = (onSold?: () => void): Press => ({
    ...callbacks,
    ...blocked,
    plainMethodId: tender.plainMethodId,
    onSold,
  });

  // The order of keys counts: those of `...tender` replace the ones above it with the same name,
  // and yield to the ones below.
  return {
    /** `onSold`: the cart is empty, and whatever leaves the screen with it is drawn once. */
    checkout(shown: CartCharge, onSold?: () => void) {
      // An amount of 10000 with a tip of 1000 is checked as 11000. The surcharge is passed on but
      // not added here.
      const total = toDecimal(shown.amount).plus(tender.tip).toNumber();
      const missing = tender.methods.length === 0 ? NO_METHODS : whyNotCharged(tender, total);
      // `missing` comes last so that nothing spread before it can replace it. `chargeCart` is
      // called even when there is a reason not to charge, and receives that reason.
      return chargeCart(press(onSold), { ...shown, ...(tender.shown ?? NO_METHOD), missing });
    },
    moneyQuestion: state.moneyQuestion,
    forgetMoneyQuestion: () => setState({ moneyQuestion: null }),
    openTab: (place?: TabPlace) => openTab(press(), place),
    confirmRound: () => confirmRound(press()),
    saveRound: () => saveRound(press()),

    finishCheckout: (ticket?: SoldTicket) => finishSale(ticket, callbacks),
    registerSale: (orderId: string, sold: PrintedOrder) => registerSale(orderId, sold, callbacks),
    registerOfflineSale: (sale: Parameters<typeof registerOfflineSale>[0]) =>
      registerOfflineSale(sale, callbacks),
    offlineBlockedReason: blocked.offlineBlockedReason,
    /** What the server asks for this sale, where that isn't what the cart comes to. */
    asked: isAsked ? asked : null,

    isProcessing: state.isProcessing,
    error: state.error,
    joinTablePrompt: state.joinTablePrompt,
    dismissJoinPrompt: () => setState({ joinTablePrompt: false }),
    lastSale: state.lastSale,

    ...tender,
    /** Stays the same while an order is sent. */
    tender,

    couponCode,
    setCouponCode: (code: string) => enter({ couponCode: code }),
    loyaltyIdentifier,
    setLoyaltyIdentifier,
    /** Once it is typed. */
    settleLoyaltyIdentifier() {
      // Compares what is in the store when the answer arrives with what this render held. If
      // somebody typed on meanwhile, the answer is dropped.
      const isTyped = () => checkoutStore.getState().loyaltyIdentifier === loyaltyIdentifier;
      // Nothing is searched for a blank identifier, nor once the draft has an intent.
      if (!loyaltyIdentifier.trim() || loyaltyDraft.intent) return;
      searchTyped(loyaltyIdentifier.trim(), (known) => isTyped() && setLoyaltyIdentifier(known));
    },
    loyaltyDraft,
    loyaltyCredit: loyaltyDraft.credit,
    setLoyaltyDraft: (draft: LoyaltyDraft) => enter({ loyaltyDraft: draft }),

    approvalAsker: state.approvalAsker,
    approvalVerifying: state.isVerifyingPin,
    approvalError: state.approvalError,
  };
}

/** The terminal's checkout, as it hands it to its sheets. */
export type PosCheckout = ReturnType<typeof usePosCheckout>;
