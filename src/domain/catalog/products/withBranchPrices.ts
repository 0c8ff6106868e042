import type { QueryClient } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import type { WholeList } from '@/core/cache/pagedList';
import { isServiceDown, isTurnedAway } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { onClearUser } from '@/core/session/clearUserHooks';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { mayHaveSeveralBranches } from '@/domain/branches/mayHaveSeveralBranches';
import { atBranch } from './atBranch';
import { productPath } from './productPath';
import type { ProductVariant, VariantBranchPrice } from './types';

/** Of whoever is signed in. One refusal tells for the whole menu. */
let session = { isRefused: false };
onClearUser(() => {
  session = { isRefused: false };
});

/**
 * The variants with what the active branch changes of them: the service tells it of each by itself. Whoever may not
 * read it sells at the general price, until the order tells the other one.
 */
export async function withBranchPrices(
  client: QueryClient,
  reading: Promise<WholeList<ProductVariant>>,
  signal?: AbortSignal,
): Promise<ProductVariant[]> {
  // A refusal may arrive after a sign-out.
  const reader = session;
  const [{ items: variants }, mayDiffer] = await Promise.all([
    reading,
    !reader.isRefused && mayHaveSeveralBranches(client),
  ]);
  if (!mayDiffer) return variants;
  const { activeBranchId } = useCurrentUserStore.getState();
  async function read(variant: ProductVariant) {
    const path = productPath(variant.productId, 'variants', variant.id, 'branch-prices');
    try {
      const prices = await apiClient.get(path, { signal }).json<VariantBranchPrice[]>();
      return atBranch(variant, prices, activeBranchId);
    } catch (error) {
      // Without a network, what is known by then is sold at its price.
      if (isServiceDown(error) || isTurnedAway(error)) throw error;
      if (httpStatusOf(error) === 403) reader.isRefused = true;
      return variant;
    }
  }
  return Promise.all(variants.map(read));
}
