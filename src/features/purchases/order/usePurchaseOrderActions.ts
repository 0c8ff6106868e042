/*
 * Gives an order's screen the steps to approve, send and cancel it, with the permission flags and
 * one running flag. Each step goes through take, which turns a thrown error into a toast and an
 * undefined answer.
 */
import { errorToast } from '@/core/errors/errorToast';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import {
  useApprovePurchaseOrder,
  useCancelPurchaseOrder,
  useSendPurchaseOrder,
} from '@/domain/stock/purchases/purchaseOrderWrites';

/** The server refuses a step that the order is past. By then the screen shows where it stands. */
const CHANGED = 'Alguien cambió la orden mientras tanto. Mirá en qué estado quedó.';

export function usePurchaseOrderActions(id: string) {
  const { mutateAsync: approve } = useApprovePurchaseOrder(id);
  const { mutateAsync: send } = useSendPurchaseOrder(id);
  const { mutateAsync: cancel } = useCancelPurchaseOrder(id);
  // One instance serves all three steps, so isPending can't tell which of them is running.
  const { run, isRunning } = useOneAtATime();

  /** Answers nothing where it failed, which people have been told. */
  const take = <Answer>(
    step: () => Promise<Answer>,
    { done, failed }: { done?: string; failed: string },
  ) =>
    run(async () => {
      try {
        const answer = await step();
        if (done) addToast({ title: done, color: 'success' });
        return answer;
      } catch (error) {
        const toast = errorToast(error, failed);
        // Only the description is replaced on a 409; whatever else errorToast chose stays as it
        // is.
        addToast(httpStatusOf(error) === 409 ? { ...toast, description: CHANGED } : toast);
        return undefined;
      }
    });

  return {
    canApprove: useCan(PERMISSIONS.PURCHASE_ORDER_APPROVE),
    canReceive: useCan(PERMISSIONS.INVENTORY_RECEIVE_PURCHASE_ORDER),
    canManage: useCan(PERMISSIONS.PURCHASE_ORDER_MANAGE),
    isPending: isRunning,
    approve: () => take(() => approve(), { done: 'Orden aprobada', failed: 'No se pudo aprobar' }),
    // There is no done text here, so success shows no toast from this hook. The caller gets the
    // answer of the mutation and has to take undefined for a step that did not succeed.
    send: () => take(() => send(), { failed: 'No se pudo generar el link para el proveedor' }),
    cancel: () => take(() => cancel(), { done: 'Orden anulada', failed: 'No se pudo anular' }),
  };
}
