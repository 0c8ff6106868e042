/*
 * Gives a tenant its two tax rates, with the 19 per cent one as default, under ids derived from
 * tenant and name that taxRateId lets other code work out again.
 */
import { idOf } from '../engine/ids';
import { put, type State } from '../state';

export const taxRateId = (tenantId: string, name: string): string =>
  idOf(`tax rate ${tenantId} ${name}`);

export function addTaxRates(state: State, tenantId: string): void {
  const add = (name: string, percentage: string, isDefault: boolean) =>
    put(state.taxRates, {
      id: taxRateId(tenantId, name),
      tenantId,
      name,
      percentage,
      isDefault,
      isActive: true,
      deletedAt: null,
    });
  add('IVA', '19', true);
  add('Exento', '0', false);
}
