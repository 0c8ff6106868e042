import { useQueryClient } from '@tanstack/react-query';
import { orderKeys } from '@/core/cache/queryKeys';
import { useOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import { usePulledRefresh } from '@/ui/screen/usePulledRefresh';

export function useOnlineOrderDetail(id: string | undefined) {
  const client = useQueryClient();
  const { data: order, isLoading, refetch } = useOnlineOrder(id);
  const saleId = order?.convertedToPosOrderId;
  const refreshing = usePulledRefresh(() =>
    Promise.all([
      refetch(),
      saleId && client.invalidateQueries({ queryKey: orderKeys.detail(saleId) }),
    ]),
  );
  return { order, isLoading, ...refreshing };
}
