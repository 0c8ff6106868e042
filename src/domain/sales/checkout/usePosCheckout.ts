import { useEffect } from 'react';
import { useStore } from 'zustand';
import type { LoyaltyDraft } from '@/domain/guests/loyalty/loyaltyDraft';
import { EMPTY_LOYALTY_DRAFT } from '@/domain/guests/loyalty/loyaltyDraft';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import { useLoyaltyAutoIdentifier } from '../cart/useLoyaltyAutoIdentifier';
import { useIsOnline } from '../offline-queue/offlineQueue';
import { useTender } from '../payments/tender/useTender';
import { useProcessPayment } from '../payments/useProcessPayment';
import { saleKeyOf } from './checkoutState';
import {
  type CheckoutCallbacks,
  createCheckout,
  type Press,
  type SoldTicket,
} from './createCheckout';
import { cancelGivenUp } from './end/giveUpSale';
import { useOfflineBlockedReason } from './offline/useOfflineBlockedReason';
import type { PrepareOptions } from './order/prepareOrder';
import type { Tender } from './payment/payOrder';

/** What the charge sheet asks for, as the cashier sees it when pressing. */
export type ShownCharge = Pick<Tender, 'amount' | 'surcharge' | 'cash'>;

/** Asked again once a manager has approved the discount. */
type SplitOptions = PrepareOptions & { resume?: () => Promise<boolean> };

/** One for all screens: whoever leaves the terminal during a charge must not start a second one. */
const engine = createCheckout();

/** The terminal's checkout. Its sheets show what it does. */
export function usePosCheckout(callbacks: CheckoutCallbacks = {}) {
  const state = useStore(engine.store);
  useEffect(() => engine.leave, []);
  const isOnline = useIsOnline();
  useEffect(() => {
    if (isOnline) void cancelGivenUp();
  }, [isOnline]);
  const { setState } = engine.store;
  const tender = useTender({ occasion: 'cart' }, state, engine.enter);
  const { mutateAsync: pay } = useProcessPayment();
  const { couponCode, loyaltyDraft, loyaltyIdentifier } = state;
  const blocked = useOfflineBlockedReason(couponCode, loyaltyDraft.credit);
  const saleKey = useActiveOrderStore((cart) => saleKeyOf(cart, state));

  function setLoyaltyIdentifier(identifier: string) {
    if (identifier === engine.store.getState().loyaltyIdentifier) return;
    engine.enter({ loyaltyIdentifier: identifier, loyaltyDraft: EMPTY_LOYALTY_DRAFT });
  }
  useLoyaltyAutoIdentifier(loyaltyIdentifier, setLoyaltyIdentifier);

  const press = (paidBy: Tender | null = null): Press => ({
    ...callbacks,
    ...blocked,
    tender: paidBy,
    plainMethodId: tender.plainMethodId,
    pay,
  });

  return {
    checkout: (shown: ShownCharge) =>
      engine.charge(press(tender.shown && { ...shown, ...tender.shown })),
    openTab: ({ joinExisting }: { joinExisting?: boolean } = {}) =>
      engine.openTab(press(), joinExisting),
    confirmRound: () => engine.confirmRound(press()),

    /** For payments that are posted elsewhere, which run under the same lock. */
    exclusively: engine.exclusively,
    /** Says why nothing was charged, and shows the total that the server asks for. */
    stop: engine.stop,
    shownSale: engine.shownSale,
    prepareOrder: ({ resume = async () => false, ...options }: SplitOptions = {}) =>
      engine.prepare(options, { asker: 'split', resume }),
    finishCheckout: (ticket?: SoldTicket) => engine.finish(ticket, callbacks),
    registerSale: (orderId: string, sold: PrintedOrder) =>
      engine.registerSale(orderId, sold, callbacks),
    registerOfflineSale: (sale: Parameters<typeof engine.registerOfflineSale>[0]) =>
      engine.registerOfflineSale(sale, callbacks),
    offlineBlockedReason: blocked.offlineBlockedReason,
    offlinePaymentProblem: blocked.offlinePaymentProblem,
    /** What the server asks for this sale, where that isn't what the cart comes to. */
    asked: state.asked?.saleKey === saleKey ? state.asked : null,

    isProcessing: state.isProcessing,
    error: state.error,
    joinTablePrompt: state.joinTablePrompt,
    dismissJoinPrompt: () => setState({ joinTablePrompt: false }),
    lastOrderId: state.lastOrderId,
    clearLastSale: () => setState({ lastOrderId: null }),

    ...tender,

    couponCode,
    setCouponCode: (code: string) => engine.enter({ couponCode: code }),
    loyaltyIdentifier,
    setLoyaltyIdentifier,
    loyaltyDraft,
    loyaltyCredit: loyaltyDraft.credit,
    setLoyaltyDraft: (draft: LoyaltyDraft) => engine.enter({ loyaltyDraft: draft }),

    approvalNeeded: state.approvalAsker !== null,
    approvalAsker: state.approvalAsker,
    approvalVerifying: state.isVerifyingPin,
    approvalError: state.approvalError,
    requestApproval: engine.approval.request,
    submitApprovalPin: engine.approval.submitPin,
    cancelApproval: engine.approval.cancel,
  };
}
