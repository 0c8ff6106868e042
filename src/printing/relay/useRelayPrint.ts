/*
 * Binds the relay functions to the current branch and adds `canRelay`, which follows the settings
 * and the printers as they load. It is stricter than mayRelay: printers that aren't known yet
 * count as none.
 */
import { useCanAny } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { KitchenTicketOptions } from '../documents/formatKitchenTicket';
import type { ReceiptMeta } from '../documents/formatReceipt';
import { usePrinters } from '../server-printers/printerQueries';
import { relayKitchen, relayReceipt, SEE_PRINTERS } from './relayPaper';

export const useCanSeePrinters = () => useCanAny(SEE_PRINTERS);

/** Prints an order's tickets on the printer of another device. */
export function useRelayPrint() {
  // The query is disabled for people who may not see printers.
  const { data: printers = [] } = usePrinters(useCanSeePrinters());
  const branchId = useCurrentBranchId();
  const { data: settings } = useBranchSettings(branchId);
  return {
    canRelay:
      isSwitchedOn(settings, 'relayPrintWhenNoPrinter') &&
      printers.some(({ isActive }) => isActive),
    // `canRelay` isn't consulted here: the call checks the branch's switch again and answers with
    // the reason if it is off.
    relayReceipt: (orderId: string, meta?: Partial<ReceiptMeta>, order?: PrintedOrder) =>
      relayReceipt({ orderId, branchId }, meta, order),
    relayKitchen: (orderId: string, options?: KitchenTicketOptions) =>
      relayKitchen({ orderId, branchId }, options),
  };
}
