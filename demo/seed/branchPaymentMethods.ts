import { newId } from '../engine/ids';
import type { BranchPaymentMethod, PaymentMethod } from '../records/catalog';
import { type Branch, put, rowsOf, type State } from '../state';
import { BRANCHES } from './businesses';

/** The record that comes with a new branch or method: the counter takes it, the web store doesn't yet. */
export const openBranchMethod = (
  { id: locationId, tenantId }: Pick<Branch, 'id' | 'tenantId'>,
  { id: posPaymentMethodId }: Pick<PaymentMethod, 'id'>,
): BranchPaymentMethod => ({
  ...PLAIN_METHOD,
  id: newId(),
  tenantId,
  locationId,
  posPaymentMethodId,
  availableForTakeaway: false,
  availableForDelivery: false,
});

/** What a method is at a branch that has changed nothing. */
export const PLAIN_METHOD = {
  isEnabled: true,
  availableForTakeaway: true,
  availableForDelivery: true,
  surchargeEnabled: false,
  surchargeMode: 'PERCENT',
  surchargeValue: '0.00',
  surchargeApplication: 'POST_TAX',
  surchargeIsTaxable: false,
} as const;

/** Credit cards cost extra, in pesos at Centro and in percent at Concón, which takes no transfers. */
const SETTLED: Readonly<Record<string, Partial<BranchPaymentMethod>>> = {
  [`${BRANCHES.center} Crédito`]: {
    ...PLAIN_METHOD,
    surchargeEnabled: true,
    surchargeMode: 'FIXED',
    surchargeValue: '500.00',
  },
  [`${BRANCHES.beach} Crédito`]: {
    ...PLAIN_METHOD,
    surchargeEnabled: true,
    surchargeValue: '3.00',
  },
  [`${BRANCHES.beach} Transferencia`]: { ...PLAIN_METHOD, isEnabled: false },
};

export function addBranchPaymentMethods(state: State): void {
  for (const branch of state.branches.values()) {
    for (const method of rowsOf(state.paymentMethods, branch.tenantId)) {
      put(state.branchPaymentMethods, {
        ...openBranchMethod(branch, method),
        ...SETTLED[`${branch.id} ${method.name}`],
      });
    }
  }
}
