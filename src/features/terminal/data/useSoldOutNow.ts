import { type QueryClient, useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { isServiceDown } from '@/core/errors/failedWrite';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { productPath } from '@/domain/catalog/products/productPath';
import { MARKED_POLL_MS, SHORT_MENU } from '@/domain/catalog/products/productQueries';
import { showProducts } from '@/domain/catalog/products/showProducts';
import type { Product } from '@/domain/catalog/products/types';

const AT_ONCE = 20;

/** A long menu is read too seldom to hear from it that a dish is sold again. */
export function useSoldOutNow(products: readonly Product[]) {
  const branchId = useCurrentBranchId();
  const ids = products
    .filter(({ isAvailableAtBranch }) => isAvailableAtBranch === false)
    .map(({ id }) => id);
  useQuery({
    queryKey: ['sold-out-products', branchId],
    /** Answers whom it has asked about, the latest last: the others come first the next time. */
    async queryFn({ client, queryKey, signal }) {
      const asked = client.getQueryData<string[]>(queryKey) ?? [];
      const turns = inTurn(ids, asked);
      const known = await readAgain(client, turns.slice(0, AT_ONCE), signal);
      return [...asked.filter((id) => !known.includes(id)), ...known];
    },
    enabled: products.length > SHORT_MENU && ids.length > 0,
    refetchInterval: MARKED_POLL_MS,
  });
}

function inTurn(ids: readonly string[], asked: readonly string[]) {
  const turns = new Map(asked.map((id, turn) => [id, turn]));
  const turnOf = (id: string) => turns.get(id) ?? -1;
  return [...ids].sort((a, b) => turnOf(a) - turnOf(b));
}

/** One after the other: a browser has six lines to the service, and a sale would wait for its turn. */
async function readAgain(client: QueryClient, ids: readonly string[], signal: AbortSignal) {
  const known: Product[] = [];
  const asked: string[] = [];
  for (const id of ids) {
    try {
      known.push(await apiClient.get(productPath(id), { signal }).json<Product>());
    } catch (error) {
      if (isServiceDown(error)) break;
    }
    asked.push(id);
  }
  // They may be sold in the branch that comes next.
  if (!signal.aborted) showProducts(client, known);
  return asked;
}
