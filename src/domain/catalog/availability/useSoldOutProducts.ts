import { useEffect } from 'react';
import { queryClient } from '@/core/cache/queryClient';
import { readSoldNow, useAllProducts } from '../products/productQueries';
import { useAvailabilityIndex, useVariantAvailability } from './availabilityQueries';
import { canAddUnits } from './headroom';

type SoldOutProducts = {
  /** By hand. They can still be sold. */
  marked: ReadonlySet<string>;
  /** Whether the service would refuse so many, together with what is in the cart, or so many of a size. */
  isShort: (id: string, units: number, variantId?: string | null) => boolean;
};

/** Which of the products the active branch has run out of. */
export function useSoldOutProducts(
  ids: readonly string[],
  inCart: Parameters<typeof canAddUnits>[0],
): SoldOutProducts {
  const enabled = ids.length > 0;
  const { data } = useAllProducts({ isActive: true }, { enabled });
  const stock = useAvailabilityIndex({ enabled });
  const { data: rows } = useVariantAvailability(enabled);
  const asked = ids.join();
  useEffect(() => {
    for (const id of asked.split(',')) if (id) void readSoldNow(queryClient, id);
  }, [asked]);
  return {
    marked: new Set(
      data?.items.flatMap((one) => (one.isAvailableAtBranch === false ? one.id : [])),
    ),
    isShort(id, units, variantId) {
      if (!canAddUnits(inCart, stock, id, units)) return true;
      const { remaining = null } = rows?.find((row) => row.variantId === variantId) ?? {};
      return remaining !== null && remaining < units && !stock.get(id)?.sellsWithoutStock;
    },
  };
}
