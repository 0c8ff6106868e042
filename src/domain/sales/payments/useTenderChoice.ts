import { useQuery } from '@tanstack/react-query';
import { untilRead } from '@/core/cache/untilRead';
import { formatCLP } from '@/core/money/money';
import { useCurrentBranchId, useCurrentUserStore } from '@/core/session/currentUserStore';
import { branchMethodsQuery } from './methods/branchMethodQueries';
import { methodsQuery } from './methods/paymentMethodQueries';
import { enabledAtBranch, filterPaymentMethods } from './methods/paymentMethodRules';
import type { PaymentOccasion } from './paymentBody';
import { buildSurchargeLabels, buildSurchargeMap } from './surcharges';

/** The payment methods that this branch offers for it, and what they cost extra. */
export function useTenderChoice(occasion: PaymentOccasion) {
  const branchId = useCurrentBranchId();
  const taxRate = useCurrentUserStore((user) => user.taxRate);
  // Nobody charges without them, and the terminal stays open all day.
  const { data: known } = useQuery({ ...branchMethodsQuery(branchId ?? ''), ...untilRead });
  const { data: catalogue, isLoading } = useQuery({
    ...methodsQuery(branchId ?? undefined),
    ...untilRead,
  });

  const branchMethods = known ?? [];
  const active = filterPaymentMethods(catalogue ?? [], occasion);
  const methods = enabledAtBranch(active, branchMethods);
  const surchargeByMethodId = buildSurchargeMap(branchMethods, taxRate);
  return {
    isLoading,
    areMethodsKnown: catalogue !== undefined && known !== undefined,
    methods,
    /** Until then, every method seems to cost nothing extra. */
    areSurchargesKnown: known !== undefined,
    surchargeByMethodId,
    surchargeLabels: buildSurchargeLabels(buildSurchargeMap(branchMethods), formatCLP),
  };
}
