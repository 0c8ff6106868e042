import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { SendRequest } from '../../requests/serverRecords';
import type { QueuedSale } from '../storage/queuedSale';
import type { BranchReader } from './branchRules';
import { SaleWaits } from './SaleWaits';

/**
 * The service books money on the till of whoever sends it, where it would be missing in the drawer, or
 * among the vouchers. So where cashiers have tills of their own, it waits for the person who took it. Who
 * has none leaves it to that of the order.
 */
export async function refuseOthersMoney(
  request: SendRequest,
  sale: QueuedSale,
  branches: BranchReader,
) {
  const { soldBy, takenBy = soldBy, payments, order, drawer } = sale;
  const senderId = useCurrentUserStore.getState().user?.id;
  const isBooked = payments.every(({ paymentId }) => paymentId);
  if (isBooked || !takenBy || takenBy.id === senderId) return;
  const tillId = await branches.tillId(request, sale.branchId);
  if (tillId && tillId === (order?.sessionId ?? drawer?.tillId)) return;
  const { settings } = await branches.rules(request, sale.branchId);
  // Where everybody sells on one till, its money is in the next one by now, whoever sends it.
  const hasOwnTills = settings
    ? isSwitchedOn(settings, 'allowMultipleOpenSessions')
    : Boolean(tillId);
  if (hasOwnTills) throw othersMoney(sale);
}

export const othersMoney = ({ soldBy, takenBy = soldBy }: QueuedSale) =>
  new SaleWaits(
    `Es de la caja de ${takenBy?.name || 'otra persona'}: sube cuando entre en este equipo, o cuando un encargado abra la suya y la pase ahí.`,
    'other till',
  );
