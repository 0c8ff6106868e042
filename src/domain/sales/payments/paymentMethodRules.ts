import type { BranchPaymentMethod, PosPaymentMethod } from './types';

/** Those that may be offered. A screen without a field for the card's code leaves out gift cards. */
export const filterPaymentMethods = (
  methods: readonly PosPaymentMethod[],
  allowGiftCards = true,
): PosPaymentMethod[] =>
  methods.filter(({ isActive, type }) => isActive && (allowGiftCards || type !== 'GIFT_CARD'));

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
