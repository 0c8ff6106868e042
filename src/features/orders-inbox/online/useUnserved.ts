import { fewOf } from '@/core/text/fewOf';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import type { OnlineOrder } from '@/domain/orders/online/types';

/**
 * Answers which dishes of a waiting order the branch doesn't sell any more, or has none of today. Guests may have
 * ordered them before somebody switched them off. Empty while nobody knows.
 */
export function useUnserved(isNeeded: boolean) {
  const { data } = useAllProducts({ isActive: true }, { enabled: isNeeded, staysOpen: true });
  const onSale = new Set(
    data?.items.filter((one) => one.isAvailableAtBranch !== false).map(({ id }) => id),
  );
  return ({ status, items }: Pick<OnlineOrder, 'status' | 'items'>) => {
    if (!data || data.truncated || status !== 'PENDING') return '';
    const missing = items.filter(({ productId }) => !onSale.has(productId));
    return fewOf([...new Set(missing.map((item) => item.productNameSnapshot))]);
  };
}
