import type { QueryClient } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { withinLimit } from '@/core/api/timeLimit';
import type { WholeList } from '@/core/cache/pagedList';
import { variantKeys } from '@/core/cache/queryKeys';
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

/** So long a sale waits for them where nothing is known yet. */
const SALE_WAITS_MS = 2000;

/**
 * The variants with what the active branch changes of them: the service tells it of each by itself. Whoever may not
 * read it sells at the general price, until the order tells the other one. So does a device that knows none of them,
 * while its service is slow or stumbles.
 */
export async function withBranchPrices(
  client: QueryClient,
  productId: string,
  reading: Promise<WholeList<ProductVariant>>,
  signal?: AbortSignal,
): Promise<ProductVariant[]> {
  // A refusal may arrive after a sign-out.
  const reader = session;
  const asking = reader.isRefused ? Promise.resolve(false) : mayHaveSeveralBranches(client);
  const { items: variants } = await reading;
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
  const readAll = async () => ((await asking) ? Promise.all(variants.map(read)) : variants);
  const queryKey = variantKeys.list(productId);
  const priced = readAll();
  if (client.getQueryData(queryKey)) return priced;
  await withinLimit(priced, { milliseconds: SALE_WAITS_MS }).catch(() => {
    // Dated so far back, they are read again whenever somebody needs them.
    if (!signal?.aborted) client.setQueryData(queryKey, variants, { updatedAt: 0 });
  });
  // A single stumble would leave the general prices for the next outage.
  return priced.catch(readAll);
}
