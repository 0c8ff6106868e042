import { compareEs } from '@/core/text/collation';
import type { VariantAvailability } from '@/domain/catalog/availability/variantAvailability';

export const KDS_LOW_STOCK_THRESHOLD = 5;

export type LowStockEntry = {
  inventoryItemId: string;
  name: string;
  unit: string;
  /** How many more can be prepared of whatever needs most of it. */
  remaining: number;
};

/** The ingredients about to run out, the scarcest first. */
export function groupLowStock(rows: readonly VariantAvailability[]): LowStockEntry[] {
  const byItem = new Map<string, LowStockEntry>();
  for (const { remaining: left, limitingItemId, limitingItemName, limitingItemUnit } of rows) {
    if (left === null || left > KDS_LOW_STOCK_THRESHOLD) continue;
    // More was sold than anybody has counted.
    const remaining = Math.max(left, 0);
    const known = byItem.get(limitingItemId);
    if (known && known.remaining <= remaining) continue;
    byItem.set(limitingItemId, {
      inventoryItemId: limitingItemId,
      name: limitingItemName,
      unit: limitingItemUnit,
      remaining,
    });
  }
  return [...byItem.values()].sort(
    (a, b) => a.remaining - b.remaining || compareEs(a.name, b.name),
  );
}
