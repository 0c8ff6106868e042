import { formatCLP } from '@/core/money/money';
import { colors } from '@/ui/tokens';
import { isMarginHealthy } from './margins';
import type { RecipeCostBreakdown } from './types';

/** What a price leaves, as people read it. Without a cost for every ingredient it is less than that. */
export function marginShown({ marginAmount, marginPercent, breakdown }: RecipeCostBreakdown) {
  const withoutCost = breakdown.filter(({ hasCost }) => !hasCost);
  const about = withoutCost.length > 0 ? '~' : '';
  const knownColor = isMarginHealthy(Number(marginAmount)) ? colors.success : colors.danger;
  return {
    amount: `${about}${formatCLP(marginAmount)}`,
    percent: `${about}${Math.round(Number(marginPercent))}%`,
    color: about ? colors.warning : knownColor,
    /** The names of those ingredients. */
    withoutCost: withoutCost.map(({ inventoryItemName }) => inventoryItemName),
  };
}
