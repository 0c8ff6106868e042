import type { DraftItem } from '@/domain/orders/types';
import type { ProductStock, VariantAvailability } from './variantAvailability';

type AvailabilityIndex = ReadonlyMap<string, Pick<ProductStock, 'remaining' | 'sellsWithoutStock'>>;

/** What the branch can still sell, the cart included. Null without a ceiling. */
export function remainingFor(index: AvailabilityIndex, productId: string) {
  const stock = index.get(productId);
  return stock && !stock.sellsWithoutStock ? stock.remaining : null;
}

type SizeStock = Omit<VariantAvailability, 'limitingItemName' | 'limitingItemUnit'>;

/** What the branch has left. */
export type Stock = { byProduct: AvailabilityIndex; bySize: readonly SizeStock[] };

/** Without a size, any of the product is meant: most have only one. */
export type Sold = { productId?: string; variantId?: string | null };

export type CartUnits = Pick<DraftItem, 'productId' | 'quantity' | 'bundleParts'> &
  Partial<Pick<DraftItem, 'variantId'>>;

/** Whether the stock has so many more than the cart takes. With 0, whether it has what the cart takes. */
export function canAddUnits(
  items: readonly CartUnits[],
  { byProduct, bySize }: Stock,
  sold: Sold,
  units = 1,
): boolean {
  const sizes = sizesOf(bySize, sold.productId);
  const wanted = sizes.filter((size) => isOf(size, sold));
  if (wanted.length === 0 || byProduct.get(sold.productId ?? '')?.sellsWithoutStock) return true;
  return wanted.some((size) => hasRoom(items, sizes, size, units));
}

/** A cart asks for each of its lines whenever one changes, and a shop has thousands of rows. */
const grouped = new WeakMap<readonly SizeStock[], ReadonlyMap<string, readonly SizeStock[]>>();

function sizesOf(rows: readonly SizeStock[], productId = ''): readonly SizeStock[] {
  const known = grouped.get(rows);
  if (known) return known.get(productId) ?? [];
  const byProduct = new Map<string, SizeStock[]>();
  for (const row of rows) {
    byProduct.set(row.productId, [...(byProduct.get(row.productId) ?? []), row]);
  }
  grouped.set(rows, byProduct);
  return byProduct.get(productId) ?? [];
}

/**
 * Sizes that lack the same ingredient share it, and each of the others has a stock of its own. What names no size counts
 * for `size` alone. What is left of a size is rounded down: only one more than that is surely too much.
 */
function hasRoom(
  items: readonly CartUnits[],
  sizes: readonly SizeStock[],
  size: SizeStock,
  units: number,
): boolean {
  if (size.remaining === null) return true;
  const unitsOf = (one: SizeStock) =>
    one === size ? unitsIn(items, one) + units : unitsIn(items, one, isNamed);
  const partTaken = (one: SizeStock) =>
    one.remaining === null ? 0 : unitsOf(one) / (Math.max(one.remaining, 0) + 1);
  return (
    sizes
      .filter(({ limitingItemId }) => limitingItemId === size.limitingItemId)
      .reduce((sum, one) => sum + partTaken(one), 0) < 1
  );
}

const isOf = (taken: Sold, { productId, variantId }: Sold) =>
  taken.productId === productId &&
  (!taken.variantId || !variantId || taken.variantId === variantId);

const isNamed = (taken: Sold, { variantId }: Sold) => taken.variantId === variantId;

/** With what comes in a combo. A weighed line counts as 1. */
export function unitsIn(items: readonly CartUnits[], sold: Sold, isMeant = isOf) {
  const unitsOf = ({ quantity, bundleParts = [], ...line }: CartUnits) => {
    const brought = bundleParts.filter((part) => isMeant(part, sold));
    const own = isMeant(line, sold) ? 1 : 0;
    return quantity * brought.reduce((sum, part) => sum + part.quantity, own);
  };
  return items.reduce((sum, line) => sum + unitsOf(line), 0);
}
