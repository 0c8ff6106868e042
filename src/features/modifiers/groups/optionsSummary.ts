/*
 * Builds the one-line summary of a group's options from their names, the count left out and the
 * lowest surcharge.
 */
import Decimal from 'decimal.js';
import { formatCLP, toDecimal } from '@/core/money/money';
import type { ModifierOption } from '@/domain/catalog/modifiers/types';

type SummarizedOption = Pick<ModifierOption, 'name' | 'priceDelta'>;

/** "Palta · Queso · +3 más · desde +$900" */
export function optionsSummary(options: readonly SummarizedOption[], max: number): string {
  if (options.length === 0) return 'Sin opciones todavía';
  const names = options.slice(0, max).map(({ name }) => name);
  // Free options and discounts are dropped, or a 0 or -200 would become the "desde" price.
  const surcharges = options
    .map(({ priceDelta }) => toDecimal(priceDelta))
    .filter((delta) => delta.greaterThan(0));
  // Five options with a `max` of 4 give "+1 más".
  const more = options.length > max ? [`+${options.length - max} más`] : [];
  const least = surcharges.length > 0 ? [`desde +${formatCLP(Decimal.min(...surcharges))}`] : [];
  return [...names, ...more, ...least].join(' · ');
}
