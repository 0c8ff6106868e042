/*
 * Builds the names of dishes, options and combo parts for printed papers. Counting an option
 * builds on labelling it, so a line with a quantity of its own can take the label alone and not
 * say the count twice.
 */
import { formatMeasure } from '@/core/money/money';
import { partName } from '@/domain/orders/comboParts';
import { optionName } from '@/domain/orders/optionNames';
import type { PrintedItem, PrintedOption } from '@/domain/orders/printedOrder';
import type { ComboPart } from '@/domain/orders/types';

export function itemName(item: PrintedItem): string {
  const { productNameSnapshot, variantNameSnapshot, measureQuantity, measureUnit } = item;
  const name = variantNameSnapshot
    ? `${productNameSnapshot} (${variantNameSnapshot})`
    : productNameSnapshot;
  if (!measureQuantity) return name;
  // Without a unit, trimming removes the space left behind.
  return `${name} · ${formatMeasure(measureQuantity)} ${measureUnit ?? ''}`.trim();
}

export const labelledOption = (option: PrintedOption) =>
  option.label ? `${optionName(option)} · ${option.label}` : optionName(option);

export const countedOption = (option: PrintedOption) =>
  option.quantity > 1 ? `${option.quantity}x ${labelledOption(option)}` : labelledOption(option);

export const countedPart = (part: ComboPart) =>
  part.quantity > 1 ? `${part.quantity}x ${partName(part)}` : partName(part);
