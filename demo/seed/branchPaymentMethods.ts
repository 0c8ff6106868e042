import { idOf, newId } from '../engine/ids';
import type { BranchPaymentMethod, PaymentMethod } from '../records/catalog';
import { type Branch, put, type State } from '../state';
import { BRANCHES, RESTAURANT } from './businesses';
import { paymentMethodId } from './catalog';

const branchMethod = (
  locationId: string,
  name: string,
  fields: Partial<BranchPaymentMethod>,
): BranchPaymentMethod => ({
  id: idOf(`branch payment method ${locationId} ${name}`),
  tenantId: RESTAURANT,
  locationId,
  posPaymentMethodId: paymentMethodId(name),
  ...PLAIN_METHOD,
  ...fields,
});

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
export function addBranchPaymentMethods({ branchPaymentMethods }: State): void {
  const { center, beach } = BRANCHES;
  const surcharge = { surchargeEnabled: true } as const;
  for (const method of [
    branchMethod(center, 'Crédito', {
      ...surcharge,
      surchargeMode: 'FIXED',
      surchargeValue: '500.00',
    }),
    branchMethod(beach, 'Crédito', { ...surcharge, surchargeValue: '3.00' }),
    branchMethod(beach, 'Transferencia', { isEnabled: false }),
  ]) {
    put(branchPaymentMethods, method);
  }
}
