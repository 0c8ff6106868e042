/*
 * Brings together the list of orders and the approval setting for the page that shows both. They
 * come from separate queries, so one may be there while the other still loads.
 */
import { errorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { usePoConfig, usePurchaseOrders } from '@/domain/stock/purchases/purchaseOrderQueries';
import { useUpdatePoConfig } from '@/domain/stock/purchases/purchaseOrderWrites';
import { listSummary } from '@/ui';

export function usePurchaseOrdersPageState() {
  const query = usePurchaseOrders();
  const config = usePoConfig();
  const { mutateAsync: save } = useUpdatePoConfig();
  // Until data arrives, the summary is asked for with a count of 0 and no total.
  const { items = [], meta } = query.data ?? {};
  return {
    query,
    items,
    summary: listSummary(items.length, meta?.total, 'órdenes'),
    approvalRequired: config.data?.approvalRequired ?? false,
    isApprovalLoading: config.isLoading,
    /** Answers whether it is stored. */
    async toggleApproval(approvalRequired: boolean) {
      try {
        await save(approvalRequired);
      } catch (error) {
        // The error ends here, so the caller learns of it only through the false that follows.
        addToast(errorToast(error));
        return false;
      }
      addToast({
        title: approvalRequired
          ? 'Las órdenes nuevas requieren aprobación'
          : 'Las órdenes salen sin aprobación',
        color: 'success',
      });
      return true;
    },
  };
}
