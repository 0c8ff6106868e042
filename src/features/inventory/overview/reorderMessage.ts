import { formatQuantity } from '@/core/text/quantity';
/** What is counted: for the whole business its ingredients, by branch the variants that are sold. */
export type Counted = 'ingrediente' | 'variante';

/** "2 ingredientes piden reposición" */
export function reorderMessage(belowReorder: number, counted: Counted): string {
  if (belowReorder <= 0) return 'Todo por encima del mínimo';
  const subject = belowReorder === 1 ? `${counted} pide` : `${counted}s piden`;
  return `${formatQuantity(belowReorder)} ${subject} reposición`;
}
