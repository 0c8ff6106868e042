import type { InventoryMovement } from '@/domain/stock/inventory/types';

/** Fewer say nothing about where the stock is going. */
const MIN_TREND_POINTS = 3;

/** The stock after each movement, oldest first. Empty where there is no trend to show. */
export function stockBalanceSeries(
  movements: readonly Pick<InventoryMovement, 'balanceAfter'>[],
): number[] {
  const balances = movements
    .map(({ balanceAfter }) => (balanceAfter?.trim() ? Number(balanceAfter) : Number.NaN))
    .filter(Number.isFinite)
    .reverse();
  return balances.length >= MIN_TREND_POINTS ? balances : [];
}
