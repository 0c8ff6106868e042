import type { Decimal } from 'decimal.js';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { toDecimal } from '@/core/money/money';
import { findBranchStock } from './findBranchStock';
import type { BranchStockRow } from './types';
import { variantTitle } from './variantTitle';

export type Transfer = {
  variantId: string;
  toLocationId: string;
  /** A decimal text. */
  quantity: string;
  reason?: string;
};

/** What two branches have of a variant. */
export type Shelves = {
  name: string;
  here: Decimal;
  /** Null where people may not see it. */
  there: Decimal | null;
};

const HIDDEN: readonly unknown[] = [403, 404];

export async function readShelves(sourceId: string, transfer: Transfer): Promise<Shelves> {
  const { variantId, toLocationId } = transfer;
  const onShelf = (row?: BranchStockRow) => toDecimal(row?.quantityOnHand ?? 0);
  const [source, there] = await Promise.all([
    findBranchStock(sourceId, variantId),
    findBranchStock(toLocationId, variantId).then(onShelf, (error) => {
      if (HIDDEN.includes(httpStatusOf(error))) return null;
      throw error;
    }),
  ]);
  return {
    name: variantTitle(source ?? { productName: null, variantName: null }),
    here: onShelf(source),
    there,
  };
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
