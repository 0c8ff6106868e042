import { useEffect } from 'react';
import { useStore } from 'zustand';
import type { LoyaltyDraft } from '@/domain/guests/loyalty/loyaltyDraft';
import { EMPTY_LOYALTY_DRAFT } from '@/domain/guests/loyalty/loyaltyDraft';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import { useLoyaltyAutoIdentifier } from '../cart/useLoyaltyAutoIdentifier';
import { computeSurchargeAmount } from '../payments/surcharges';
import { useProcessPayment } from '../payments/useProcessPayment';
import { useTenderChoice } from '../payments/useTenderChoice';
import { useTipState } from '../payments/useTipState';
import { type CheckoutCallbacks, createCheckout, type Press } from './createCheckout';
import type { Tender } from './payOrder';
import type { PrepareOptions } from './prepareOrder';
import { useOfflineBlockedReason } from './useOfflineBlockedReason';

/** Asked again once a manager has approved the discount. */
type SplitOptions = PrepareOptions & { resume?: () => Promise<boolean> };

/** One for all screens: whoever leaves the terminal during a charge must not start a second one. */
const engine = createCheckout();

/** The terminal's checkout. Its sheets show what it does. */
export function usePosCheckout(callbacks: CheckoutCallbacks = {}) {
  const state = useStore(engine.store);
  useEffect(() => engine.leave, []);
  const { setState } = engine.store;
  const { methods, selected, ...surcharges } = useTenderChoice(state.pickedMethodId);
  const { mutateAsync: pay } = useProcessPayment();
  const tips = useTipState();
  const { couponCode, loyaltyDraft, loyaltyIdentifier } = state;
  const blocked = useOfflineBlockedReason(couponCode, loyaltyDraft.credit);

  const isCashMethod = selected?.type === 'CASH';
  const isGiftCardMethod = selected?.type === 'GIFT_CARD';

  function setLoyaltyIdentifier(identifier: string) {
    if (identifier === engine.store.getState().loyaltyIdentifier) return;
    setState({ loyaltyIdentifier: identifier, loyaltyDraft: EMPTY_LOYALTY_DRAFT });
  }
  useLoyaltyAutoIdentifier(loyaltyIdentifier, setLoyaltyIdentifier);

  function tender(): Tender | null {
    if (!selected) return null;
    const config = surcharges.surchargeByMethodId.get(selected.id);
    const total = useActiveOrderStore.getState().grandTotal().toNumber();
    return {
      methodId: selected.id,
      surcharge: config
        ? computeSurchargeAmount(total, 0, config.mode, config.value, config.application)
        : 0,
      tip: tips.tip,
      cash: isCashMethod ? Number(state.amountReceived) : 0,
      isGiftCard: isGiftCardMethod,
      giftCardCode: isGiftCardMethod ? state.giftCardCode.trim() : '',
      reference: state.reference.trim(),
    };
  }
  const plainMethodId = methods.find(({ id }) => !surcharges.surchargeByMethodId.has(id))?.id;
  const press = (): Press => ({
    ...callbacks,
    ...blocked,
    tender: tender(),
    plainMethodId,
    pay,
    resetTip: () => tips.setTip(0),
  });

  return {
    checkout: () => engine.charge(press()),
    openTab: ({ joinExisting }: { joinExisting?: boolean } = {}) =>
      engine.openTab(press(), joinExisting),
    confirmRound: () => engine.confirmRound(press()),

    /** For payments that are posted elsewhere, which run under the same lock. */
    exclusively: engine.exclusively,
    prepareOrder: ({ resume = async () => false, ...options }: SplitOptions = {}) =>
      engine.prepare(options, { asker: 'split', resume }),
    finishCheckout: () => engine.finish(press()),
    registerSale: (orderId: string) => engine.registerSale(orderId, callbacks),
    registerOfflineSale: (sale: Parameters<typeof engine.registerOfflineSale>[0]) =>
      engine.registerOfflineSale(sale, callbacks),
    offlineBlockedReason: blocked.offlineBlockedReason,
    plainMethodId,

    isProcessing: state.isProcessing,
    error: state.error,
    joinTablePrompt: state.joinTablePrompt,
    dismissJoinPrompt: () => setState({ joinTablePrompt: false }),
    lastOrderId: state.lastOrderId,
    clearLastSale: () => setState({ lastOrderId: null }),

    methods,
    selectedMethodId: selected?.id ?? null,
    methodName: selected?.name ?? null,
    methodPicked: state.pickedMethodId !== null,
    selectMethod: (id: string) => engine.enter({ pickedMethodId: id }),
    clearMethod: () => engine.enter({ pickedMethodId: null }),
    isCashMethod,
    isGiftCardMethod,
    ...surcharges,

    amountReceived: state.amountReceived,
    setAmountReceived: (amountReceived: string) => engine.enter({ amountReceived }),
    couponCode,
    setCouponCode: (code: string) => engine.enter({ couponCode: code }),
    giftCardCode: state.giftCardCode,
    setGiftCardCode: (giftCardCode: string) => engine.enter({ giftCardCode }),
    reference: state.reference,
    setReference: (reference: string) => engine.enter({ reference }),
    loyaltyIdentifier,
    setLoyaltyIdentifier,
    loyaltyDraft,
    loyaltyCredit: loyaltyDraft.credit,
    setLoyaltyDraft: (draft: LoyaltyDraft) => engine.enter({ loyaltyDraft: draft }),

    tipsEnabled: tips.enabled,
    tipSuggestedPercents: tips.suggestedPercents,
    tipAllowCustom: tips.allowCustom,
    tipMandatory: tips.mandatory,
    tip: tips.tip,
    setTip: tips.setTip,

    approvalNeeded: state.approvalAsker !== null,
    approvalAsker: state.approvalAsker,
    approvalVerifying: state.isVerifyingPin,
    approvalError: state.approvalError,
    submitApprovalPin: engine.approval.submitPin,
    cancelApproval: engine.approval.cancel,
  };
}
