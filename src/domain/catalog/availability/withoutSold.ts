import { type CartUnits, unitsIn } from './headroom';
import type { VariantAvailability } from './variantAvailability';

/** What a sale leaves of each variant. The others keep their rows, so that no screen draws them anew. */
export const withoutSold = (rows: readonly VariantAvailability[], sold: readonly CartUnits[]) =>
  rows.map((row) => {
    const units = unitsIn(sold, row);
    return row.remaining === null || units === 0
      ? row
      : { ...row, remaining: row.remaining - units };
  });
