import { toDecimal } from '@/core/money/money';
import { plainQuantity } from '@/core/text/quantity';
import type { InventoryItem } from '../inventory/types';
import { formatUnitCost } from './orderTexts';

/** A sack costs many times what a kilo does. Prices hardly ever grow like that. */
const SUSPICIOUS_TIMES = 5;

/** What people read when they seem to have typed the price of a whole sack for that of a kilo. */
export function costWarning(
  typed: string,
  { unitCost, unit }: Pick<InventoryItem, 'unitCost' | 'unit'>,
): string | null {
  const usual = toDecimal(unitCost || 0);
  const cost = toDecimal(plainQuantity(typed) || 0);
  if (!usual.greaterThan(0) || cost.lessThan(usual.times(SUSPICIOUS_TIMES))) return null;
  return `Hasta ahora costaba ${formatUnitCost(usual.toFixed())} por ${unit}. Revisá que no sea el precio del envase completo.`;
}
