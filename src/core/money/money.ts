import Decimal from 'decimal.js';
import type { TaxMode } from '@/core/session/types';

// Set here once, and in force wherever the app computes with decimals. Ties go away from zero.
Decimal.set({ precision: 20, rounding: Decimal.ROUND_HALF_UP });

type Amount = Decimal.Value;

const DEFAULT_IVA_PERCENT = 19;

export const toDecimal = (value: Amount) => new Decimal(value);

/**
 * Pesos as every screen shows them: "$8.900". Missing and unreadable amounts count as 0. Written by
 * hand because it runs for every amount of every list, and engines differ in the blank after "$".
 */
export function formatCLP(amount: Amount | null | undefined): string {
  const pesos = toWholePesos(amount);
  return `${pesos.isNegative() ? '-' : ''}$${groupThousands(pesos)}`;
}

/** Like `formatCLP`, without the "$". */
export function formatAmount(amount: Amount | null | undefined): string {
  const pesos = toWholePesos(amount);
  return `${pesos.isNegative() ? '-' : ''}${groupThousands(pesos)}`;
}

/** A weighed quantity without trailing zeros: "1.50" gives "1.5". */
export function formatMeasure(quantity: number | string): string {
  const value = Number(quantity);
  return String(Number.isFinite(value) ? value : quantity);
}

export const roundMoney = (value: Amount) => toDecimal(value).toDecimalPlaces(2).toNumber();

export const lineTotal = (unitPrice: Amount, quantity: Amount, discountPercent: Amount = 0) =>
  roundMoney(lessPercent(toDecimal(unitPrice).times(quantity), discountPercent));

/** The IVA that comes on top of a net amount, in whole pesos. */
export const calculateIva = (net: Amount, ratePercent: Amount = DEFAULT_IVA_PERCENT) =>
  toDecimal(net).times(toDecimal(ratePercent).div(100)).round();

/** A gross amount without its IVA, in whole pesos. */
export const grossToNet = (gross: Amount, ratePercent: Amount = DEFAULT_IVA_PERCENT) =>
  toDecimal(gross).div(toDecimal(ratePercent).div(100).plus(1)).round();

/**
 * Only one part is rounded, so that net and tax always add up to the total: the tax when it comes
 * on top, the net when the amount includes it.
 */
export function computeTaxBreakdown(
  amount: Amount | null | undefined,
  ratePercent?: Amount | null,
  mode?: TaxMode | null,
) {
  const given = toSafeDecimal(amount);
  const rate = toDecimal(ratePercent === undefined ? DEFAULT_IVA_PERCENT : (ratePercent ?? 0));
  if (rate.lessThanOrEqualTo(0)) return { net: given, tax: new Decimal(0), total: given };
  if (mode === 'EXCLUSIVE') {
    const tax = calculateIva(given, rate);
    return { net: given, tax, total: given.plus(tax) };
  }
  const net = grossToNet(given, rate);
  return { net, tax: given.minus(net), total: given };
}

export const calculateChange = (total: Decimal, received: Decimal) =>
  Decimal.max(received.minus(total), 0);

const lessPercent = (amount: Decimal, percent: Amount) =>
  amount.times(new Decimal(1).minus(toDecimal(percent).div(100)));

/** Answers of the server are read leniently: missing and unreadable amounts count as 0. */
export function toSafeDecimal(value: Amount | null | undefined): Decimal {
  try {
    const decimal = new Decimal(value || 0);
    return decimal.isFinite() ? decimal : new Decimal(0);
  } catch {
    return new Decimal(0);
  }
}

/** Never a negative zero. */
const toWholePesos = (amount: Amount | null | undefined) => toSafeDecimal(amount).round().plus(0);

const groupThousands = (pesos: Decimal) =>
  pesos
    .abs()
    .toFixed()
    .replace(/\B(?=(\d{3})+$)/g, '.');
