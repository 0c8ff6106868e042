import { formatCLP } from '@/core/money/money';
import { useCurrentBranchId, useCurrentUserStore } from '@/core/session/currentUserStore';
import { useBranchPaymentMethods } from './methods/branchMethodQueries';
import { usePosPaymentMethods } from './methods/paymentMethodQueries';
import { enabledAtBranch, filterPaymentMethods } from './methods/paymentMethodRules';
import type { PaymentOccasion } from './paymentBody';
import { buildSurchargeLabels, buildSurchargeMap } from './surcharges';

/** The payment methods that this branch offers for it, and what they cost extra. */
export function useTenderChoice(occasion: PaymentOccasion) {
  const branchId = useCurrentBranchId();
  const taxRate = useCurrentUserStore((user) => user.taxRate);
  const known = useBranchPaymentMethods(branchId ?? '').data;
  const { data: catalogue, isLoading } = usePosPaymentMethods(true, branchId ?? undefined);

  const branchMethods = known ?? [];
  const active = filterPaymentMethods(catalogue ?? [], occasion);
  const methods = enabledAtBranch(active, branchMethods);
  const surchargeByMethodId = buildSurchargeMap(branchMethods, taxRate);
  return {
    isLoading,
    methods,
    /** Until then, every method seems to cost nothing extra. */
    areSurchargesKnown: known !== undefined,
    surchargeByMethodId,
    surchargeLabels: buildSurchargeLabels(buildSurchargeMap(branchMethods), formatCLP),
  };
}
