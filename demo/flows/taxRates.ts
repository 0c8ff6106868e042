/*
 * Serves the tax rates of a business through the shared collection, adding the rules for the
 * default one: it must be active, it cannot be deleted, and marking another takes the mark away
 * from it.
 */
import { z } from 'zod';
import { addCollection } from '../engine/collection';
import { Refusal } from '../engine/refusal';
import type { Flow } from '../engine/service';
import type { TaxRate } from '../records/taxRates';
import { rowsOf } from '../state';

/**
 * The percentage arrives as a number from 0 to 100, both included, and is kept as text: 19 becomes
 * "19".
 */
const rateBody = z.strictObject({
  name: z.string().min(1),
  percentage: z.number().min(0).max(100).transform(String),
  isDefault: z.boolean().optional(),
  isActive: z.boolean().optional(),
});

export const taxRates: Flow = (api, service) =>
  addCollection<TaxRate>(api, service, {
    path: 'tax-rates',
    what: 'la tasa',
    rows: (state) => state.taxRates,
    body: rateBody,
    defaults: () => ({ name: '', percentage: '0', isDefault: false, isActive: true }),
    may: { create: 'BRANCH_SETTINGS_EDIT', change: 'BRANCH_SETTINGS_EDIT' },
    // Catches both ways in: switching off the default rate, and marking an inactive one as
    // default.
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
      if (!rate.isDefault) return;
      for (const other of rowsOf(service.state.taxRates, rate.tenantId)) {
        // Compares by identity, so `rate` must be the stored object itself; a copy would leave no
        // rate marked.
        other.isDefault = other === rate;
      }
    },
  });
