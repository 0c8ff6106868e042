import { useOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import { useOrder } from '@/domain/orders/orderQueries';

/** A sale, or an online order that may not be one yet. */
export type OrderPreviewTarget = { kind: 'sale' | 'online'; id: string };

export function usePreviewedOrder({ kind, id }: OrderPreviewTarget) {
  const isSale = kind === 'sale';
  const online = useOnlineOrder(isSale ? null : id);
  const saleId = isSale ? id : (online.data?.convertedToPosOrderId ?? null);
  const sale = useOrder(saleId);
  const asked = isSale ? sale : online;
  return {
    saleId,
    sale: isSale ? sale.data : undefined,
    /** Also what an online order has become. */
    sold: sale.data,
    online: online.data,
    isLoading: online.isLoading || sale.isLoading,
    isError: asked.isLoadingError,
    retry: () => void asked.refetch(),
  };
}
