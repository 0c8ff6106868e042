import { useQuery } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { productPath } from '@/domain/catalog/products/productPath';
import { MARKED_POLL_MS, SHORT_MENU } from '@/domain/catalog/products/productQueries';
import { showProducts } from '@/domain/catalog/products/showProducts';
import type { Product } from '@/domain/catalog/products/types';

const MOST = 20;

/** A long menu is read too seldom to hear from it that a dish is sold again. */
export function useSoldOutNow(products: readonly Product[]) {
  const branchId = useCurrentBranchId();
  const ids = products
    .filter(({ isAvailableAtBranch }) => isAvailableAtBranch === false)
    .slice(0, MOST)
    .map(({ id }) => id);
  useQuery({
    queryKey: ['sold-out-products', branchId, ids],
    async queryFn({ client, signal }) {
      const read = (id: string) => apiClient.get(productPath(id), { signal }).json<Product>();
      const answers = await Promise.allSettled(ids.map(read));
      const known = answers.flatMap((answer) =>
        answer.status === 'fulfilled' ? [answer.value] : [],
      );
      showProducts(client, known);
      return known.length;
    },
    enabled: products.length > SHORT_MENU && ids.length > 0,
    refetchInterval: MARKED_POLL_MS,
  });
}
