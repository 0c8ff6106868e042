import { addToast } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { fetchOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import { bringSoon } from '@/printing/kitchen-tickets/bringSoon';
import { ownTickets, SOME_ORDER } from '@/printing/kitchen-tickets/ownTickets';
import { useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import { drainNow } from '@/printing/station/drainRunner';
import { toDrainTargets } from '@/printing/station/drainTargets';

/**
 * Prints what the server has queued for the printers of this device now that an order was accepted, while nobody
 * waits for it. Answers whether there are any.
 */
export function printArrivedOrders(acceptedId: string): boolean {
  const targets = toDrainTargets(useThermalPrinters.getState().printers);
  void bringTicketOf(acceptedId).catch(() => addToast(UNCERTAIN));
  void drainNow(targets);
  return targets.length > 0;
}

async function bringTicketOf(acceptedId: string) {
  const { activeBranchId: branchId } = useCurrentUserStore.getState();
  const reading = fetchOnlineOrder(acceptedId);
  const { convertedToPosOrderId: orderId } = await ownTickets.tell(SOME_ORDER, reading);
  if (orderId) await bringSoon({ id: `${orderId}/accepted`, orderId, branchId });
}

const UNCERTAIN = {
  title: 'La comanda puede no haber salido',
  description: 'Si la cocina no la tiene, imprimila desde el pedido.',
  color: 'warning',
} as const;
