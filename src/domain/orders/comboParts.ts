/*
 * Puts a combo's parts into words: two of a part with a variant read "2× Pizza (Grande)", a single
 * one has no number.
 */
import type { ComboPart } from './types';

export const partName = ({ productNameSnapshot, variantNameSnapshot }: ComboPart) =>
  variantNameSnapshot ? `${productNameSnapshot} (${variantNameSnapshot})` : productNameSnapshot;

/** In one line, as on a kitchen screen. */
export const partsText = (parts: readonly ComboPart[]) =>
  parts
    .map((part) => (part.quantity > 1 ? `${part.quantity}× ${partName(part)}` : partName(part)))
    .join(' · ');
