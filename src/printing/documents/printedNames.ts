import { formatMeasure } from '@/core/money/money';
import type { PrintedItem, PrintedOption } from '@/domain/orders/printedOrder';

const REMOVAL = /^\s*(?:\d+x\s+)?sin\s+\S/i;

/** "Sin cebolla" and "2x sin sal", but not "Sinfonía". */
export const isRemoval = (text: string) => REMOVAL.test(text);

export function itemName(item: PrintedItem): string {
  const { productNameSnapshot, variantNameSnapshot, measureQuantity, measureUnit } = item;
  const name = variantNameSnapshot
    ? `${productNameSnapshot} (${variantNameSnapshot})`
    : productNameSnapshot;
  if (!measureQuantity) return name;
  return `${name} · ${formatMeasure(measureQuantity)} ${measureUnit ?? ''}`.trim();
}

/**
 * The server may keep an ingredient that is left out under its plain name. Printed like that, the
 * kitchen would put it in.
 */
export function optionName(option: PrintedOption): string {
  const { optionNameSnapshot, label } = option;
  const name =
    option.isRemoval && !isRemoval(optionNameSnapshot)
      ? `Sin ${optionNameSnapshot}`
      : optionNameSnapshot;
  return label ? `${name} · ${label}` : name;
}

export const countedOptionName = (option: PrintedOption) =>
  option.quantity > 1 ? `${option.quantity}x ${optionName(option)}` : optionName(option);
