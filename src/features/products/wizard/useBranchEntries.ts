import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { readNow } from '@/core/cache/readNow';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { knownBranchName } from '@/domain/branches/branchNames';
import { loadBranches } from '@/domain/branches/branchQueries';
import {
  branchPricesQuery,
  useUpsertBranchPrice,
} from '@/domain/catalog/products/branchPriceQueries';
import type { ProductVariant, VariantBranchPrice } from '@/domain/catalog/products/types';

export type BranchEntry = VariantBranchPrice & { branchName: string };

/**
 * What single branches change of a product's first variant. A plain product is sold as that one, and has no page to
 * change them.
 */
export function useBranchEntries(productId: string, first: ProductVariant | undefined) {
  const client = useQueryClient();
  const ending = useUpsertBranchPrice(productId, first?.id ?? '');
  const [isReading, setReading] = useState(false);
  const mayEnd = useCan(PERMISSIONS.CATALOG_PRICING_MANAGE);
  return {
    mayEnd,
    isPending: isReading || ending.isPending,
    async read() {
      if (!first) return [];
      setReading(true);
      return readEntries(client, productId, first.id)
        .catch((error) => {
          // Whoever may not change them need not be told of them, and changes the product all the same.
          if (!mayEnd && httpStatusOf(error) === 403) return [];
          throw error;
        })
        .finally(() => setReading(false));
    },
    async end(entries: readonly BranchEntry[]) {
      for (const { locationId } of entries) {
        await ending.mutateAsync({ locationId, price: null, isAvailable: true });
      }
    },
  };
}

async function readEntries(client: QueryClient, productId: string, variantId: string) {
  const all = await readNow(client, branchPricesQuery(productId, variantId));
  const entries = all.filter(({ price, isAvailable }) => price != null || !isAvailable);
  if (entries.length === 0) return [];
  // Their names are worth no failure.
  const branches = await loadBranches(client).catch(() => null);
  return entries.flatMap((entry): BranchEntry[] => {
    const { locationId } = entry;
    const branch = branches?.items.find(({ id }) => id === locationId);
    // Somebody has deleted it.
    if (branches && !branch) return [];
    return [
      { ...entry, branchName: branch?.name ?? knownBranchName(locationId) ?? 'otra sucursal' },
    ];
  });
}
