/*
 * Reads one online order for its page and ends its announcement as soon as the page has its id,
 * without waiting for the order to load.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { orderKeys } from '@/core/cache/queryKeys';
import { endAnnouncement } from '@/domain/alerts/announceOnlineOrder';
import { useOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import { usePulledRefresh } from '@/ui/screen/usePulledRefresh';

export function useOnlineOrderDetail(id: string | undefined) {
  const client = useQueryClient();
  const { data: order, isLoading, refetch } = useOnlineOrder(id);
  useEffect(() => {
    if (id) endAnnouncement([id]);
  }, [id]);
  const saleId = order?.convertedToPosOrderId;
  // Until the order has become a sale, `saleId` is empty and `Promise.all` just passes that value
  // through, so only the order is read again.
  const refreshing = usePulledRefresh(() =>
    Promise.all([
      refetch(),
      saleId && client.invalidateQueries({ queryKey: orderKeys.detail(saleId) }),
    ]),
  );
  return { order, isLoading, ...refreshing };
}
