/*
 * Follows the sale that a web order became and lets staff move it on from there. The hook reads
 * the sale, derives from its status and amounts what may be done, and returns flags, labels and
 * the actions. Each action runs through `run`, asks `mayTakeStep` first and ends in `move`, which
 * sends the transition, shows the outcome and has the web orders read again.
 */
import { useQueryClient } from '@tanstack/react-query';
import { orderKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import {
  balanceDue,
  cancelNeedsVoidPermission,
  isCancellable,
  isChargeable,
  isClosed,
  isCompletable,
  isRefundable,
} from '../orderActions';
import { useOrder, useTransitionOrder } from '../orderQueries';
import { canTransition, getNextAdvance } from '../orderStatus';
import type { OrderStatus } from '../types';
import { useMayTakeStep } from '../useMayTakeStep';
import { useReviewLabel } from '../useReviewLabel';
import { ooKeys } from './onlineOrderQueries';
import { paidHere } from './paidOnWeb';

/** Worded for the customer's order ("la orden"), unlike the labels on badges. */
const PROGRESS_LABELS: Readonly<Record<OrderStatus, string>> = {
  PENDING: 'Pendiente',
  PREPARING: 'En preparación',
  READY: 'Lista',
  DELIVERED: 'Entregada',
  COMPLETED: 'Completada',
  AWAITING_PICKUP: 'Espera retiro',
  AWAITING_DELIVERY: 'Espera entrega',
  CANCELLED: 'Cancelada',
  VOIDED: 'Anulada',
  REFUNDED: 'Reembolsada',
};

/** Below the name of the step, which by itself reads as if somebody still had to take it. */
const STEP_TAKEN: Readonly<Partial<Record<OrderStatus, string>>> = {
  PREPARING: 'La orden está en preparación.',
  READY: 'La orden está lista.',
  DELIVERED: 'La orden está entregada.',
  COMPLETED: 'La orden está completada.',
};

/** The sale behind an accepted online order. Without an id, everything is null or false. */
export function useOnlineOrderProgress(orderId: string | null, hasReachedCustomer = false) {
  const { data: order } = useOrder(orderId);
  const transition = useTransitionOrder();
  const client = useQueryClient();
  const { run, isRunning } = useOneAtATime();
  const mayTakeStep = useMayTakeStep(order, { showsDishes: true });
  const canCreate = useCan('POS_CREATE_ORDER');
  const canVoidOrders = useCan('POS_VOID_ORDER');

  const status = order?.status ?? null;
  const reviewLabel = useReviewLabel(order);
  const next = getNextAdvance(status);
  // Feeds `isPending`: once the status changes, `next` names another step, and a second tap meant
  // for the last one would take it.
  const hasNewStep = useChangedJustNow(status);
  // Only money taken at the branch stands in the way: 30000 paid, all of it on the web, leaves 0
  // and can be cancelled, while 5000 more from the till blocks it. From PREPARING to DELIVERED it
  // takes the right to void, otherwise the right to create orders.
  const canCancel =
    isCancellable(status, order && paidHere(order)) &&
    (cancelNeedsVoidPermission(status) ? canVoidOrders : canCreate);

  // Failures end here as a toast and aren't thrown on, so callers can't tell them from success.
  async function move(action: string, doneTitle: string, reason?: string) {
    if (!orderId) return;
    try {
      const { status: reached } = await transition.mutateAsync({ id: orderId, action, reason });
      // Goes by the status that the answer brings, not by the action asked for. One without an
      // entry, such as CANCELLED, shows the title alone.
      addToast({ title: doneTitle, description: STEP_TAKEN[reached], color: 'success' });
    } catch (error) {
      showErrorToast(error);
      // A colleague may have moved it on.
      refresh(client, orderKeys.detail(orderId));
    }
    // They tell the state of their sale, too.
    refresh(client, ooKeys.all);
  }

  // `canAdvance` doesn't tell whether a step is left: `nextLabel` is null when there is none. With
  // a total of 25000 and 10000 paid, `balanceDue` is '15000'.
  return {
    canAdvance: Boolean(orderId) && canCreate && !hasReachedCustomer,
    isClosed: isClosed(status),
    balanceDue:
      order && isChargeable(status, order.total, order.amountPaid)
        ? String(balanceDue(order.total, order.amountPaid))
        : null,
    posStatus: status,
    currentLabel: reviewLabel ?? (status && (PROGRESS_LABELS[status] ?? status)),
    nextLabel: next?.label ?? null,
    isPending: isRunning || hasNewStep,
    async advance() {
      if (!next || !order) return;
      await run(async () => {
        if (await mayTakeStep(next.action)) await move(next.action, next.label);
      });
    },
    /** It is paid and served, and the service has left it open. */
    canComplete:
      canCreate &&
      order !== undefined &&
      isCompletable(order.total, order.amountPaid) &&
      canTransition(status, 'COMPLETED') &&
      (hasReachedCustomer ||
        status === 'DELIVERED' ||
        (status === 'READY' && order.tableId != null)),
    // The step is fixed here and doesn't come from `next`. Its condition is `canComplete`: if 0.50
    // is still due, that is false.
    async complete() {
      await run(async () => {
        if (await mayTakeStep('complete')) await move('complete', 'Completar venta');
      });
    },
    canCancel,
    /** Money was taken for a sale that isn't over. */
    isPaidAhead: !isClosed(status) && isRefundable(status, order && paidHere(order)),
    async cancel(reason: string) {
      // Holds even if the caller still offers it after a payment or a new status has ruled it out.
      if (!canCancel) return;
      await run(async () => {
        if (await mayTakeStep('cancel')) await move('cancel', 'Pedido cancelado', reason);
      });
    },
  };
}
