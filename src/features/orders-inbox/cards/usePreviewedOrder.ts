/*
 * Resolves a preview target to its sale, its online order, or both. An online order is read first,
 * and the sale it became is then looked up through the id that it carries.
 */
import { useOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import { useOrder } from '@/domain/orders/orderQueries';
import { useWaitsInVain } from '@/domain/sales/offline-queue/sending/useWaitsInVain';

/** A sale, or an online order that may not be one yet. */
export type OrderPreviewTarget = { kind: 'sale' | 'online'; id: string };

export function usePreviewedOrder({ kind, id }: OrderPreviewTarget) {
  const isSale = kind === 'sale';
  const online = useOnlineOrder(isSale ? null : id);
  const saleId = isSale ? id : (online.data?.convertedToPosOrderId ?? null);
  const sale = useOrder(saleId);
  const asked = isSale ? sale : online;
  // The first load of the sale behind an online order counts as loading too, until useWaitsInVain
  // gives up on it; then the online order is shown without its sale.
  const isSoldAwaited = !isSale && sale.isLoading && !sale.isFetched;
  const isInVain = useWaitsInVain(isSoldAwaited);
  return {
    saleId,
    sale: isSale ? sale.data : undefined,
    /** Also what an online order has become. */
    sold: sale.data,
    online: online.data,
    isLoading: asked.isLoading || (isSoldAwaited && !isInVain),
    isError: asked.isLoadingError,
    retry: () => void asked.refetch(),
  };
}
