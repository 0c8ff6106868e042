import { useQueries } from '@tanstack/react-query';
import { LONG_LIST } from '@/core/cache/longLists';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { fewOf } from '@/core/text/fewOf';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { foundProductsQuery } from '@/domain/catalog/products/findProducts';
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
  const missingIn = ({ status, items }: Waiting) =>
    !data || data.truncated || status !== 'PENDING'
      ? []
      : items
          .filter(({ productId }) => !onSale.has(productId))
          .map((item) => item.productNameSnapshot);
  // A long menu may be half an hour old, and guests order what the office has added since.
  const isOld = (data?.items.length ?? 0) > LONG_LIST;
  const doubtful = isOld ? [...new Set(orders.flatMap(missingIn))] : [];
  const branchId = useCurrentBranchId();
  const looks = useQueries({
    queries: doubtful.map((search) =>
      foundProductsQuery(branchId, { search, isActive: true, limit: 100 }),
    ),
  });
  const isAsking = looks.some(({ isLoading }) => isLoading);
  /** By name, and empty while nobody knows. */
  const namesIn = (order: Waiting) => (isAsking ? '' : fewOf([...new Set(missingIn(order))]));
  const hasMoved = useChangedJustNow(orders.map(namesIn).join());
  return {
    namesIn,
    /** The names have just come, and moved the buttons below them. */
    hasMoved,
  };
}
