import { useEffect } from 'react';
import { queryClient } from '@/core/cache/queryClient';
import { readSoldNow, useAllProducts } from '../products/productQueries';
import { useAvailabilityIndex } from './availabilityQueries';
import { canAddUnits } from './headroom';

/** Which of the products the active branch has run out of: marked by hand, or by their stock. */
export function useSoldOutProducts(ids: readonly string[]): ReadonlySet<string> {
  const enabled = ids.length > 0;
  const { data } = useAllProducts({ isActive: true }, { enabled });
  const stock = useAvailabilityIndex({ enabled });
  const asked = ids.join();
  useEffect(() => {
    for (const id of asked.split(',')) if (id) void readSoldNow(queryClient, id);
  }, [asked]);
  const marked = new Set(
    data?.items.flatMap((one) => (one.isAvailableAtBranch === false ? one.id : [])),
  );
  return new Set(ids.filter((id) => marked.has(id) || !canAddUnits([], stock, id)));
}
