import { toDecimal } from '@/core/money/money';
import type { BranchPaymentMethod, SurchargeConfig, SurchargeMap } from './types';

type FormatMoney = (amount: number) => string;

/** An estimate to the cent, and nothing where nothing is due. The server has the last word. */
export function computeSurchargeAmount(
  base: number,
  taxPortion: number,
  mode: SurchargeConfig['mode'],
  value: number,
  application?: SurchargeConfig['application'],
): number {
  if (!(value > 0 && base > 0)) return 0;
  const basis = application === 'PRE_TAX' ? base : base + taxPortion;
  const raw = mode === 'PERCENT' ? (basis * value) / 100 : value;
  return Math.round(raw * 100) / 100;
}

/** What a payment of this sum costs extra, which holds its tax already. */
export const surchargeOn = (base: number, surcharge?: SurchargeConfig): number =>
  surcharge
    ? computeSurchargeAmount(base, 0, surcharge.mode, surcharge.value, surcharge.application)
    : 0;

/**
 * The same in whole pesos, as it is shown and booked: nobody pays half a coin. Rounded to the cent before, 24.496 would
 * become 25.
 */
export function wholeSurchargeOn(base: number, surcharge?: SurchargeConfig): number {
  if (!surcharge || !(base > 0)) return 0;
  const { mode, value } = surcharge;
  const exact = mode === 'PERCENT' ? toDecimal(base).times(value).div(100) : toDecimal(value);
  // A percentage of the net amount is no exact number, and half a peso goes up all the same.
  return exact.toDecimalPlaces(6).round().toNumber();
}

/** What a payment was for, without its surcharge. A fixed one doesn't depend on that. */
export const baseOfPayment = (amount: number, surcharge?: SurchargeConfig): number =>
  surcharge?.mode === 'PERCENT' ? Math.round((amount * 100) / (100 + surcharge.value)) : amount;

type TypedLine = { methodId: string | null; amount: string };

/**
 * Each payment bears its own percentage, but a fixed surcharge is due once for each method. Each is booked by itself:
 * their total is that of whole pesos, or the button would ask for one more or less than the payments come to.
 */
export function computeSplitSurcharges(lines: readonly TypedLine[], surcharges?: SurchargeMap) {
  const charged = new Set<string>();
  const perLine = lines.map(({ methodId, amount }) => {
    const config = methodId === null ? undefined : surcharges?.get(methodId);
    const base = Number(amount);
    if (!config || !Number.isFinite(base) || base <= 0) return 0;
    const isDue = config.mode === 'PERCENT' || !charged.has(methodId ?? '');
    charged.add(methodId ?? '');
    return isDue ? wholeSurchargeOn(base, config) : 0;
  });
  return { perLine, total: perLine.reduce((sum, surcharge) => sum + surcharge, 0) };
}

/**
 * With the tax rate, percentages of the net amount become those of what screens know, the amount with
 * tax: otherwise each sale would stop for a total that the server sees differently.
 */
export const buildSurchargeMap = (
  methods: readonly BranchPaymentMethod[],
  taxRate = 0,
): SurchargeMap =>
  new Map(
    methods
      .filter((one) => one.surchargeEnabled && one.surchargeMode && Number(one.surchargeValue) > 0)
      .map((one) => [
        one.posPaymentMethodId,
        {
          mode: one.surchargeMode,
          value:
            one.surchargeMode === 'PERCENT' && one.surchargeApplication === 'PRE_TAX'
              ? Number(one.surchargeValue) / (1 + taxRate / 100)
              : Number(one.surchargeValue),
          application: one.surchargeApplication,
        },
      ]),
  );

/** "+3%" or "+$500", and nothing for what costs nothing. */
export function surchargeBadgeLabel(
  mode: SurchargeConfig['mode'],
  value: number,
  formatMoney: FormatMoney,
): string {
  if (!(value > 0)) return '';
  return mode === 'PERCENT' ? `+${value}%` : `+${formatMoney(value)}`;
}

export const buildSurchargeLabels = (
  surcharges: SurchargeMap,
  formatMoney: FormatMoney,
): Record<string, string> =>
  Object.fromEntries(
    [...surcharges].map(([id, { mode, value }]) => [
      id,
      surchargeBadgeLabel(mode, value, formatMoney),
    ]),
  );
