/*
 * Confirms the transfer of one online order and tells the user how that went. `confirm` goes
 * through `useOneAtATime`, checks the order, sends the confirmation inside `acceptWithTicket`,
 * then gives notice and leaves the page. A failure on the way skips the remaining steps, so the
 * page stays open under a toast that `noticeOf` has chosen.
 */
import { useQueryClient } from '@tanstack/react-query';
import { errorToast } from '@/core/errors/errorToast';
import { mayBeDone } from '@/core/errors/failedWrite';
import { hapticError, hapticSuccess } from '@/core/haptics/haptics';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { useConfirmTransfer } from '@/domain/orders/online/onlineOrderWrites';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { useLeavePage } from '@/shell/pages/useLeavePage';
import { ChangedOrder, refuseOtherSum } from '../acceptance/refuseOtherSum';
import { acceptWithTicket } from '../acceptWithTicket';

/** Lets somebody who has seen the customer's transfer arrive send the order on its way. */
export function useConfirmTransferFlow(order: OnlineOrder) {
  const client = useQueryClient();
  const canConfirm = useCan('ONLINE_ORDER_VALIDATE');
  const { mutateAsync: confirmTransfer } = useConfirmTransfer();
  const leave = useLeavePage();
  const { run, isRunning } = useOneAtATime();

  async function confirm() {
    try {
      // Has to come before the write: if it throws, no confirmation is sent.
      await refuseOtherSum(client, order);
      await acceptWithTicket(order.id, () => confirmTransfer({ id: order.id }));
      hapticSuccess();
      addToast(CONFIRMED);
      leave();
    } catch (error) {
      hapticError();
      addToast(noticeOf(error));
    }
  }

  return {
    canConfirm,
    isPending: isRunning,
    /** Reports its failures itself. */
    confirm: () => run(confirm),
  };
}

const CONFIRMED: AddToastOptions = {
  title: 'Transferencia confirmada',
  description: 'El pedido pasó a caja y cocina.',
  color: 'success',
};

const UNANSWERED: AddToastOptions = {
  title: 'No llegó la respuesta',
  description:
    'Revisá la conexión. Puede que la transferencia ya esté confirmada: si la confirmás otra vez, no se duplica.',
  color: 'warning',
};

function noticeOf(error: unknown): AddToastOptions {
  // Its message is written for the user, so it becomes the title as it stands.
  if (error instanceof ChangedOrder) return { title: error.message, color: 'warning' };
  // A write that may have gone through gets a warning instead of an error, since the user can't
  // know whether it took effect.
  return mayBeDone(error) ? UNANSWERED : errorToast(error);
}
