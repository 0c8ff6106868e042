import { addToast } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { fetchOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import { bringSoon } from '@/printing/kitchen-tickets/bringSoon';
import { useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import { hasKitchenJob } from '@/printing/print-jobs/hasKitchenJob';
import { settingsAt } from '@/printing/relay/settingsAt';
import { drainNow } from '@/printing/station/drainRunner';
import { toDrainTargets } from '@/printing/station/drainTargets';

/**
 * Prints what the server has queued for the printers of this device now that an order was accepted, while nobody
 * waits for it. Answers whether there are any.
 */
export function printArrivedOrders(acceptedId: string): boolean {
  const targets = toDrainTargets(useThermalPrinters.getState().printers);
  void drainNow(targets);
  void bringUnlessQueued(acceptedId).catch(() => addToast(UNCERTAIN));
  return targets.length > 0;
}

/** The server sends the ticket to the branch's kitchen printer. Where none is set, nobody else would. */
async function bringUnlessQueued(acceptedId: string) {
  const { activeBranchId } = useCurrentUserStore.getState();
  const settings = await settingsAt(activeBranchId);
  if (settings?.defaultKitchenPrinterId) return;
  const { convertedToPosOrderId: orderId } = await fetchOnlineOrder(acceptedId);
  if (!orderId || (await hasKitchenJob(orderId, activeBranchId))) return;
  await bringSoon({ id: `${orderId}/accepted`, orderId, branchId: activeBranchId });
}

const UNCERTAIN = {
  title: 'La comanda puede no haber salido',
  description: 'Si la cocina no la tiene, imprimila desde el pedido.',
  color: 'warning',
} as const;
