/*
 * Turns a branch's payment methods into surcharge rules by method id, and those rules into amounts
 * and short labels. The map built here is what the label builder takes as its input.
 */
import type { BranchPaymentMethod, SurchargeConfig } from './types';

/** An estimate to the cent. The server has the last word. */
export function computeSurchargeAmount(
  base: number,
  taxPortion: number,
  mode: SurchargeConfig['mode'],
  value: number,
  application?: SurchargeConfig['application'],
): number {
  // Written as a negation so that NaN gives 0 too, along with zero and negative values.
  if (!(value > 0)) return 0;
  // With a base of 10000, tax of 1900 and 5 percent, PRE_TAX gives 500; any other application,
  // even none, gives 595.
  const basis = application === 'PRE_TAX' ? base : base + taxPortion;
  const raw = mode === 'PERCENT' ? (basis * value) / 100 : value;
  return Math.round(raw * 100) / 100;
}

/** By payment method. Those without a surcharge are not in it. */
export const buildSurchargeMap = (methods: readonly BranchPaymentMethod[]) =>
  new Map<string, SurchargeConfig>(
    methods
      .filter((one) => one.surchargeEnabled && one.surchargeMode && Number(one.surchargeValue) > 0)
      .map((one) => [
        one.posPaymentMethodId,
        {
          mode: one.surchargeMode,
          value: Number(one.surchargeValue),
          application: one.surchargeApplication,
        },
      ]),
  );

export const buildSurchargeLabels = (
  surcharges: ReadonlyMap<string, SurchargeConfig>,
  formatMoney: (amount: number) => string,
): Record<string, string> =>
  Object.fromEntries(
    [...surcharges].map(([id, { mode, value }]) => [
      id,
      mode === 'PERCENT' ? `+${value}%` : `+${formatMoney(value)}`,
    ]),
  );
