import type { Decimal } from 'decimal.js';
import { fetchAllPages } from '@/core/cache/pagedList';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { toDecimal } from '@/core/money/money';
import { branchStockPath } from './branchStockQueries';
import type { BranchStockRow } from './types';

export type Transfer = {
  variantId: string;
  toLocationId: string;
  /** A decimal text. */
  quantity: string;
  reason?: string;
};

/** What two branches have of a variant. */
export type Shelves = {
  here: Decimal;
  /** Null where people may not see it. */
  there: Decimal | null;
};

const HIDDEN: readonly unknown[] = [403, 404];

export async function readShelves(sourceId: string, transfer: Transfer): Promise<Shelves> {
  const { variantId, toLocationId } = transfer;
  const onShelf = async (branchId: string) => {
    const { items } = await fetchAllPages<BranchStockRow>(branchStockPath(branchId));
    return toDecimal(items.find((row) => row.variantId === variantId)?.quantityOnHand ?? 0);
  };
  const [here, there] = await Promise.all([
    onShelf(sourceId),
    onShelf(toLocationId).catch((error) => {
      if (HIDDEN.includes(httpStatusOf(error))) return null;
      throw error;
    }),
  ]);
  return { here, there };
}

/**
 * How often a transfer was done meanwhile. Sales only take away, on both shelves. 0 also where nobody can tell:
 * then people compare what is left.
 */
export function timesSent({ quantity }: Pick<Transfer, 'quantity'>, before: Shelves, now: Shelves) {
  if (!before.there || !now.there) return 0;
  const gone = before.here.minus(now.here).div(quantity).floor();
  const arrived = now.there.minus(before.there).div(quantity).ceil();
  return Math.max(0, Math.min(gone.toNumber(), arrived.toNumber()));
}
