import { compareByName } from '@/core/text/collation';
import { colors } from '@/ui/tokens';

type StockLevel = 'out' | 'low' | 'ok';

type StockHealth = {
  level: StockLevel;
  badgeLabel: string | null;
  /** How full the stock is, from 0 to 1: twice the reorder point fills it. Null without such a point. */
  barRatio: number | null;
};

type Quantity = string | number;

/** An item of the business, or a variant's stock in one branch. */
type Stocked = { quantityOnHand: Quantity; reorderPoint: Quantity | null };

export const STOCK_TONE: Readonly<Record<StockLevel, string>> = {
  ok: colors.accent,
  low: colors.warning,
  out: colors.danger,
};

const BADGES = { out: 'Sin stock', low: 'Bajo stock', ok: null } as const;

const URGENCY: Readonly<Record<StockLevel, number>> = { out: 0, low: 1, ok: 2 };

export function stockHealth({ quantityOnHand, reorderPoint }: Stocked): StockHealth {
  const quantity = Number(quantityOnHand);
  const point = reorderPoint == null || reorderPoint === '' ? Number.NaN : Number(reorderPoint);
  const level = levelOf(quantity, point);
  const barRatio = point > 0 ? Math.min(1, Math.max(0, quantity / (2 * point))) : null;
  return { level, badgeLabel: BADGES[level], barRatio };
}

/** What is out comes first, then what is low, each by name. */
export function sortByStockUrgency<Item extends Stocked & { name: string }>(
  items: readonly Item[],
): Item[] {
  const urgencies = new Map(items.map((item) => [item, URGENCY[stockHealth(item).level]]));
  const urgencyOf = (item: Item) => urgencies.get(item) ?? 0;
  return [...items].sort((a, b) => urgencyOf(a) - urgencyOf(b) || compareByName(a, b));
}

function levelOf(quantity: number, reorderPoint: number): StockLevel {
  if (!(quantity > 0)) return 'out';
  return quantity <= reorderPoint ? 'low' : 'ok';
}
