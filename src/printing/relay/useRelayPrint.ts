import { useQueryClient } from '@tanstack/react-query';
import { useCanAny } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { KITCHEN_ROUND_LABEL } from '@/domain/orders/labels/kitchenRoundLabel';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { PosOrder } from '@/domain/orders/types';
import type { KitchenTicketOptions } from '../documents/formatKitchenTicket';
import type { ReceiptMeta } from '../documents/formatReceipt';
import { hasJoined, joinedPart } from '../documents/joinedPart';
import { kitchenTicketOf } from '../documents/kitchenTicketOf';
import { receiptOf } from '../documents/receiptOf';
import { withKnownChoices } from '../documents/withKnownChoices';
import { createPrintJob } from '../print-jobs/printJobsApi';
import { printFailureText } from '../printFailureText';
import { loadPrinters, usePrinters } from '../server-printers/printerQueries';
import { pickRelayPrinter, type RelayKind, relayJobType } from './pickRelayPrinter';

type RelayResult = { ok: true; printerName: string } | { ok: false; error: string };

export const useCanSeePrinters = () =>
  useCanAny([
    'SETTINGS_PRINTERS_VIEW',
    'SETTINGS_PRINTERS_CONNECT',
    'POS_CREATE_ORDER',
    'BRANCH_SETTINGS_EDIT',
  ]);

/** Prints an order's tickets on the printer of another device. */
export function useRelayPrint() {
  const client = useQueryClient();
  const canSeePrinters = useCanSeePrinters();
  const { data: printers = [] } = usePrinters(canSeePrinters);
  const { data: settings } = useBranchSettings(useCurrentBranchId());
  const isSwitchedOn = settings?.relayPrintWhenNoPrinter !== false;

  async function relay(
    kind: RelayKind,
    orderId: string,
    format: (order: PosOrder) => Promise<object>,
  ): Promise<RelayResult> {
    if (!isSwitchedOn) {
      const error = 'El envío a otro equipo está desactivado en los ajustes de la sucursal.';
      return { ok: false, error };
    }
    try {
      const known = canSeePrinters ? await loadPrinters(client) : [];
      const printer = pickRelayPrinter(known, kind);
      if (!printer) {
        return { ok: false, error: 'No hay ninguna impresora configurada en el negocio.' };
      }
      const payloadJson = await format(await fetchOrderById(orderId));
      await createPrintJob({
        printerId: printer.id,
        orderId,
        type: relayJobType(kind),
        payloadJson,
      });
      return { ok: true, printerName: printer.name };
    } catch (error) {
      return { ok: false, error: printFailureText(error) };
    }
  }

  return {
    canRelay: isSwitchedOn && printers.some(({ isActive }) => isActive),
    /** Waits for the printers of the business. Where they can't be read, a relay tells why. */
    async mayRelay() {
      if (!isSwitchedOn || !canSeePrinters) return false;
      const known = await loadPrinters(client).catch(() => null);
      return known?.some(({ isActive }) => isActive) ?? true;
    },
    relayReceipt: (orderId: string, meta: Partial<ReceiptMeta> = {}) =>
      relay('receipt', orderId, (order) => receiptOf(order, meta)),
    /** Of an order that `added` has joined, only that. */
    relayKitchen: (orderId: string, options?: KitchenTicketOptions, added?: PrintedOrder) =>
      relay('kitchen', orderId, (order) =>
        added && hasJoined(added, order)
          ? kitchenTicketOf(joinedPart(added, order), {
              ...options,
              roundLabel: KITCHEN_ROUND_LABEL,
            })
          : kitchenTicketOf(added ? withKnownChoices(order, added) : order, options),
      ),
  };
}
