import { useEffect } from 'react';
import { queryClient } from '@/core/cache/queryClient';
import { readSoldNow, useAllProducts } from '../products/productQueries';
import type { CartUnits, Sold } from './headroom';
import { useStockCheck } from './useStockCheck';

type SoldOutProducts = {
  /** By hand. They can still be sold. */
  marked: ReadonlySet<string>;
  /** Whether the service would refuse so many, together with what is in the cart and with `line`. */
  isShort: (sold: Sold, units: number, line?: CartUnits) => boolean;
};

/** Which of the products the active branch has run out of. */
export function useSoldOutProducts(
  ids: readonly string[],
  inCart: readonly CartUnits[],
): SoldOutProducts {
  const enabled = ids.length > 0;
  const { data } = useAllProducts({ isActive: true }, { enabled });
  const { canAddUnits } = useStockCheck(enabled);
  const asked = ids.join();
  useEffect(() => {
    for (const id of asked.split(',')) if (id) void readSoldNow(queryClient, id);
  }, [asked]);
  return {
    marked: new Set(
      data?.items.flatMap((one) => (one.isAvailableAtBranch === false ? one.id : [])),
    ),
    isShort: (sold, units, line) => !canAddUnits(line ? [...inCart, line] : inCart, sold, units),
  };
}
