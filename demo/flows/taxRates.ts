import { z } from 'zod';
import { addCollection } from '../engine/collection';
import { found, Refusal } from '../engine/refusal';
import type { Flow } from '../engine/service';
import type { TaxRate } from '../records/taxRates';
import { rowsOf, type State } from '../state';

const rateBody = z.strictObject({
  name: z.string().min(1),
  percentage: z.number().min(0).max(100).transform(String),
  isDefault: z.boolean().optional(),
  isActive: z.boolean().optional(),
});

/** What products without a rate of their own are charged, as every session is told. */
function applyDefaultRate(state: State, tenantId: string): void {
  const rate = rowsOf(state.taxRates, tenantId).find(
    ({ isDefault, isActive, deletedAt }) => isDefault && isActive && !deletedAt,
  );
  found(state.tenants.get(tenantId), 'el negocio').taxRate = Number(rate?.percentage ?? 0);
}

export const taxRates: Flow = (api, service) =>
  addCollection<TaxRate>(api, service, {
    path: 'tax-rates',
    what: 'la tasa',
    rows: (state) => state.taxRates,
    body: rateBody,
    defaults: () => ({ name: '', percentage: '0', isDefault: false, isActive: true }),
    may: { create: 'BRANCH_SETTINGS_EDIT', change: 'BRANCH_SETTINGS_EDIT' },
    check({ isDefault, isActive }) {
      if (!isDefault || isActive) return;
      throw new Refusal(
        409,
        'TAX_RATE_DEFAULT_MUST_BE_ACTIVE',
        'La tasa por defecto no se puede desactivar.',
      );
    },
    checkDelete({ isDefault }) {
      if (!isDefault) return;
      throw new Refusal(
        409,
        'TAX_RATE_DEFAULT_PROTECTED',
        'No se puede borrar la tasa por defecto.',
      );
    },
    // A new default takes the mark from the one before.
    saved(rate) {
      if (rate.isDefault) {
        for (const other of rowsOf(service.state.taxRates, rate.tenantId)) {
          other.isDefault = other === rate;
        }
      }
      applyDefaultRate(service.state, rate.tenantId);
    },
  });
