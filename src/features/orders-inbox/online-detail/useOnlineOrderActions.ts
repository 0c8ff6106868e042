/*
 * Gives the page of one waiting order its two answers. Accepting is left to the shared acceptance,
 * which gets `leave` as its callback; rejecting runs here, from the mutation through its toast to
 * leaving the page.
 */
import { showErrorToast } from '@/core/errors/errorToast';
import { formatCLP } from '@/core/money/money';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { type Rejected, useRejectOnlineOrder } from '@/domain/orders/online/onlineOrderWrites';
import { useLeavePage } from '@/shell/pages/useLeavePage';
import { useOnlineOrderAcceptance } from '../acceptance/useOnlineOrderAcceptance';

/** Answers a waiting order, and then leaves its screen. */
export function useOnlineOrderActions(id: string) {
  const leave = useLeavePage();
  const acceptance = useOnlineOrderAcceptance(leave);
  const rejection = useRejectOnlineOrder();
  // `isPending` covers both answers, so the page can tell that either one is under way.
  return {
    acceptance,
    isPending: acceptance.acceptingIds.length > 0 || rejection.isPending,
    accept: () => void acceptance.accept(id),
    // `leave` comes after the awaited mutation: when that fails, the error becomes a toast and the
    // page stays open for another try.
    async reject(reason: string) {
      try {
        addToast(rejectedNotice(await rejection.mutateAsync({ id, reason })));
        leave();
      } catch (error) {
        showErrorToast(error);
      }
    },
  };
}

/** Of two people who reject a paid order, only one returns the money. */
function rejectedNotice({ order, isConfirmed }: Rejected): AddToastOptions {
  const total = formatCLP(order.total);
  // Without a payment there is nothing to return, so `isConfirmed` makes a difference only below
  // this line.
  if (order.paymentStatus !== 'PAID') return { title: 'Pedido rechazado', color: 'success' };
  return isConfirmed
    ? {
        title: 'Pedido rechazado',
        description: `Hay que devolver ${total} al cliente.`,
        color: 'success',
      }
    : {
        title: 'El pedido ya estaba rechazado',
        description: `El cliente pagó ${total}: antes de devolverlos, preguntá si otra persona ya lo hizo.`,
        color: 'warning',
      };
}
