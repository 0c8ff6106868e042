import { createStore } from 'zustand';
import { hapticError } from '@/core/haptics/haptics';
import { keepBranchFor } from '@/core/session/changeBranch';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { areSameDishes } from '../../cart/cartLines';
import type { SaleProblem } from '../../SaleProblem';
import { sellAlone } from '../begin/sellAlone';
import { discountsRest } from '../earlier-attempts/discountsRest';
import { RestInCart } from '../earlier-attempts/refuseIfQueued';
import { isTakenBack } from '../order/orderBenefits';
import type { Benefits } from '../order/types';
import { OtherTotal } from '../payment/refuseOtherTotal';
import { forgetSale, knownSale } from '../sale-record/currentSale';
import { createCheckoutApproval } from './checkoutApproval';
import {
  type Benefit,
  type ChargeFields,
  type CheckoutState,
  EMPTY_FIELDS,
  INITIAL_STATE,
  saleKeyOf,
} from './checkoutState';

/** What the terminal's sheets show. One for all screens: whoever leaves during a charge must not start a second one. */
export const checkoutStore = createStore<CheckoutState>(() => INITIAL_STATE);
const { getState, setState } = checkoutStore;

export const checkoutApproval = createCheckoutApproval(checkoutStore);

/** Once the cart or an entry changes, an error tells of something that isn't on the screen any more. */
const forgetError = () => {
  if (!getState().isProcessing && getState().error) setState({ error: null });
};

useActiveOrderStore.subscribe((cart, earlier) => {
  forgetError();
  if (cart.place.tableId !== earlier.place.tableId && getState().joinTablePrompt) {
    setState({ joinTablePrompt: false });
  }
  if (discountsRest(cart, earlier)) setState({ asked: null });
  // Cash was counted for what was sold then: the rest of it would read like change that somebody is owed.
  if (getState().amountReceived && !areSameDishes(cart.items, earlier.items)) {
    setState({ amountReceived: '', exactFor: null });
  }
  // Whatever was entered for one customer is not for the next.
  if (cart.items.length === 0 && earlier.items.length > 0) {
    setState({ ...EMPTY_FIELDS, dropped: [] });
  }
});

/**
 * Takes over what the cashier enters. Without a coupon or points that its order took off, the cart becomes
 * another order.
 */
export function enter(fields: Partial<ChargeFields>) {
  const shown = getState();
  const isBenefit = 'couponCode' in fields || 'loyaltyDraft' in fields;
  setState({ ...fields, ...(isBenefit && { dropped: [] }) });
  const sale = knownSale();
  const isOpen = sale && !sale.isPaid && !sale.isPartPaid;
  if (isOpen && isTakenBack(sale, shown, getState())) forgetSale();
  forgetError();
}

/** Benefits that the cashier hasn't entered just now: cash may be counted already, and stays as it was. */
export const putBack = (benefits: Partial<Benefits>) => setState({ ...benefits, exactFor: null });

/** One operation at a time: what is pressed meanwhile does nothing. */
export async function exclusively(work: () => Promise<boolean>): Promise<boolean> {
  if (getState().isProcessing) return false;
  setState({ isProcessing: true, error: null, joinTablePrompt: false });
  try {
    return await keepBranchFor(sellAlone(work));
  } finally {
    setState({ isProcessing: false });
  }
}

export function fail(error: string): false {
  hapticError();
  setState({ error });
  return false;
}

/** Says why nothing was charged, and shows the total that the server asks for. */
export function stop(
  problem: SaleProblem,
  /** The tender that was to pay all of it. */
  methodId: string | null = null,
): false {
  if (problem instanceof OtherTotal) showTotal(problem.asked, methodId);
  // The rest is the same customer's sale: all other entries belonged to what has been paid.
  if (problem instanceof RestInCart) {
    const { loyaltyIdentifier, pickedMethodId } = getState();
    setState({ ...EMPTY_FIELDS, loyaltyIdentifier, pickedMethodId });
  }
  return fail(problem.message);
}

export function showTotal(asked: OtherTotal['asked'], methodId: string | null) {
  const saleKey = saleKeyOf(useActiveOrderStore.getState(), getState());
  setState({ asked: { ...asked, saleKey, methodId } });
}

/** The screen is gone. What is still at work goes on, and whoever comes back sees it. */
export function leaveCheckout() {
  if (!getState().isProcessing) setState({ ...INITIAL_STATE, dropped: droppedBenefits() });
}

function droppedBenefits(): readonly Benefit[] {
  const { couponCode, loyaltyDraft, dropped } = getState();
  const sale = knownSale();
  const entered: readonly Benefit[] = [
    ...(couponCode.trim() && !sale?.coupon ? (['coupon'] as const) : []),
    ...(loyaltyDraft.intent && !sale?.redemption ? (['points'] as const) : []),
  ];
  return entered.length > 0 ? entered : dropped;
}
