/*
 * Joins the catalogue and the branch's own list into the methods on offer, the selected one and
 * their surcharges. Both queries fall back to empty lists, so while they load there is nothing to
 * offer and `selected` is null.
 */
import { formatCLP } from '@/core/money/money';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchPaymentMethods } from './branchMethodQueries';
import { usePosPaymentMethods } from './paymentMethodQueries';
import { enabledAtBranch, filterPaymentMethods, resolveSelectedMethod } from './paymentMethodRules';
import { buildSurchargeLabels, buildSurchargeMap } from './surcharges';

/** The payment methods that this branch offers, and the one in use. */
export function useTenderChoice(pickedMethodId: string | null, allowGiftCards = true) {
  const branchId = useCurrentBranchId();
  // Without a branch the empty id keeps this query from asking the server.
  const branchMethods = useBranchPaymentMethods(branchId ?? '').data ?? [];
  const catalogue = usePosPaymentMethods(true, branchId ?? undefined).data ?? [];

  const active = filterPaymentMethods(catalogue, allowGiftCards);
  const methods = enabledAtBranch(active, branchMethods);
  const surchargeByMethodId = buildSurchargeMap(branchMethods);
  // The selection is looked up among the offered methods only, so a picked id that isn't offered
  // gives way to the first one.
  return {
    methods,
    selected: resolveSelectedMethod(methods, pickedMethodId) ?? null,
    surchargeByMethodId,
    surchargeLabels: buildSurchargeLabels(surchargeByMethodId, formatCLP),
  };
}
