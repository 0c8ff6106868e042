import { fewOf } from '@/core/text/fewOf';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import type { OnlineOrder } from '@/domain/orders/online/types';

type Waiting = Pick<OnlineOrder, 'status' | 'items'>;

/**
 * Which dishes of waiting orders the branch doesn't sell any more, or has none of today: guests may have ordered
 * them before somebody switched them off.
 */
export function useUnserved(orders: readonly Waiting[]) {
  const isNeeded = orders.some(({ status }) => status === 'PENDING');
  const { data } = useAllProducts({ isActive: true }, { enabled: isNeeded, staysOpen: true });
  const onSale = new Set(
    data?.items.filter((one) => one.isAvailableAtBranch !== false).map(({ id }) => id),
  );
  /** By name, and empty while nobody knows. */
  function namesIn({ status, items }: Waiting) {
    if (!data || data.truncated || status !== 'PENDING') return '';
    const missing = items.filter(({ productId }) => !onSale.has(productId));
    return fewOf([...new Set(missing.map((item) => item.productNameSnapshot))]);
  }
  const hasMoved = useChangedJustNow(orders.map(namesIn).join());
  return {
    namesIn,
    /** The names have just come, and moved the buttons below them. */
    hasMoved,
  };
}
