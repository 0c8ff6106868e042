import { useOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import { useOrder } from '@/domain/orders/orderQueries';

/** A sale, or an online order that may not be one yet. */
export type OrderPreviewTarget = { kind: 'sale' | 'online'; id: string };

export function usePreviewedOrder({ kind, id }: OrderPreviewTarget) {
  const isSale = kind === 'sale';
  const sale = useOrder(isSale ? id : null);
  const online = useOnlineOrder(isSale ? null : id);
  const { isLoading, isLoadingError, refetch } = isSale ? sale : online;
  return {
    sale: sale.data,
    online: online.data,
    isLoading,
    isError: isLoadingError,
    retry: () => void refetch(),
  };
}
