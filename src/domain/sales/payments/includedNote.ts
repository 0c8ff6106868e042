import { formatCLP } from '@/core/money/money';

/** What an amount to charge holds beside the sale itself. */
export function includedNote(surcharge: number, tip: number): string | undefined {
  if (surcharge > 0 && tip > 0) {
    return `Incluye ${formatCLP(surcharge)} de recargo y ${formatCLP(tip)} de propina`;
  }
  if (surcharge > 0) return `Incluye ${formatCLP(surcharge)} de recargo del método`;
  return tip > 0 ? `Incluye ${formatCLP(tip)} de propina` : undefined;
}
