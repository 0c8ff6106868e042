/*
 * Joins the catalogue of payment methods with the branch's own settings, which switch methods off
 * and set the surcharges. The picked method is resolved against what is left after filtering, and
 * `selected` is null where that yields none.
 */
import { formatCLP } from '@/core/money/money';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { filterPaymentMethods, resolveSelectedMethod } from '@/domain/payments/paymentMethodRules';
import { useBranchPaymentMethods, usePosPaymentMethods } from '@/domain/payments/paymentQueries';
import { buildSurchargeLabels, buildSurchargeMap } from '@/domain/payments/surcharges';

/** The payment methods of this branch, and the one in use. */
export function useTenderChoice(pickedMethodId: string | null) {
  const branchId = useCurrentBranchId();
  const branchMethods = useBranchPaymentMethods(branchId ?? '').data ?? [];
  const catalogue = usePosPaymentMethods(true, branchId ?? undefined).data ?? [];

  // Only an explicit entry removes a method: one that the branch's list doesn't mention stays on
  // offer.
  const switchedOff = branchMethods
    .filter(({ isEnabled }) => !isEnabled)
    .map(({ posPaymentMethodId }) => posPaymentMethodId);
  const methods = filterPaymentMethods(catalogue).filter(({ id }) => !switchedOff.includes(id));
  const surchargeByMethodId = buildSurchargeMap(branchMethods);
  return {
    methods,
    selected: resolveSelectedMethod(methods, pickedMethodId) ?? null,
    surchargeByMethodId,
    surchargeLabels: buildSurchargeLabels(surchargeByMethodId, formatCLP),
  };
}
