/*
 * Holds the rules for tax rates without any UI or requests: judging the default, ordering and
 * summing up the list, and reading a typed percentage. The list page passes the result of
 * taxHealth on to summarizeRates, and the rate form reads its percentage field through
 * parsePercentage.
 */
import { compareByName } from '@/core/text/collation';
import { rateInForce } from '@/domain/branches/tax-rates/rateInForce';
import type { TaxRate } from '@/domain/branches/tax-rates/taxRate';

/** What products without a rate of their own are charged by. */
export type TaxHealth =
  | { level: 'ok'; rate: TaxRate }
  | { level: 'inactive'; rate: TaxRate }
  | { level: 'missing'; rate?: undefined };

/** The first in the server's order counts. */
export function taxHealth(rates: readonly TaxRate[]): TaxHealth {
  const applied = rateInForce(rates);
  if (applied) return { level: 'ok', rate: applied };
  // Reached only when no rate is in force, so a rate marked as default here is one that does not
  // apply.
  const marked = rates.find(({ isDefault }) => isDefault);
  return marked ? { level: 'inactive', rate: marked } : { level: 'missing' };
}

/**
 * The default flag outweighs the active one: a default that is off still ranks 0 and stays on top,
 * where its problem is seen.
 */
const rankOf = ({ isDefault, isActive }: TaxRate) => (isDefault ? 0 : isActive ? 1 : 2);

/**
 * Sorting works in place, so it is done on a copy to leave the caller's array as it was.
 */
export const sortRates = (rates: readonly TaxRate[]) =>
  [...rates].sort((a, b) => rankOf(a) - rankOf(b) || compareByName(a, b));

export function summarizeRates({ length }: readonly TaxRate[], { level, rate }: TaxHealth) {
  const count = `${length} ${length === 1 ? 'tasa' : 'tasas'}`;
  return level === 'ok' ? `IVA por defecto ${rate.percentage}% · ${count}` : count;
}

/**
 * With an id that rate is left out, so a rate being edited never counts as its own rival; without
 * one, any default is found.
 */
export const otherDefault = (rates: readonly TaxRate[], id?: string) =>
  rates.find((rate) => rate.isDefault && rate.id !== id);

type ParsedPercentage = { value: number; error?: undefined } | { value?: undefined; error: string };

export function parsePercentage(text: string): ParsedPercentage {
  const typed = text.trim().replace(',', '.');
  if (!typed) return { error: 'El porcentaje es obligatorio.' };
  const percentage = Number(typed);
  if (!Number.isFinite(percentage)) return { error: 'Porcentaje inválido.' };
  // The range is checked before rounding, so 100.001 is refused although it would round to 100.
  if (percentage < 0 || percentage > 100) return { error: 'Debe estar entre 0 y 100.' };
  return { value: Math.round(percentage * 100) / 100 };
}
