import { isTakenFor, type PaymentOccasion } from '../paymentBody';
import type { BranchPaymentMethod, PosPaymentMethod } from '../types';

/** Those that may be offered: where nobody can enter the code of a card, gift cards are left out. */
export const filterPaymentMethods = (
  methods: readonly PosPaymentMethod[],
  occasion: PaymentOccasion,
): PosPaymentMethod[] =>
  methods.filter(({ isActive, type }) => isActive && isTakenFor(occasion, type));

/** The server lists every method of the business, also those that the branch has switched off. */
export function enabledAtBranch(
  methods: readonly PosPaymentMethod[],
  branchMethods: readonly BranchPaymentMethod[],
): PosPaymentMethod[] {
  const switchedOff = branchMethods
    .filter(({ isEnabled }) => !isEnabled)
    .map(({ posPaymentMethodId }) => posPaymentMethodId);
  return methods.filter(({ id }) => !switchedOff.includes(id));
}

/** Until one is chosen, and when the chosen one is gone, the first. */
export const resolveSelectedMethod = (
  methods: readonly PosPaymentMethod[],
  selectedId: string | null,
) => methods.find(({ id }) => id === selectedId) ?? methods[0];

/**
 * The one that a payment is booked by. Where the chosen one is gone, people choose again: the customer may
 * have paid by it, and not by the first of the list.
 */
export function methodInUse(methods: readonly PosPaymentMethod[], pickedId: string | null) {
  const method = resolveSelectedMethod(methods, pickedId);
  return method && (pickedId === null || method.id === pickedId) ? method : null;
}
