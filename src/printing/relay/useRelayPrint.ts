import { useCanAny } from '@/core/permissions/grants';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { formatKitchenTicket, type KitchenTicketOptions } from '../documents/formatKitchenTicket';
import { formatReceipt, type ReceiptMeta } from '../documents/formatReceipt';
import { createPrintJob } from '../print-jobs/printJobsApi';
import { printFailureText } from '../printFailureText';
import { usePrinters } from '../server-printers/printerQueries';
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
  const { data: printers = [] } = usePrinters(useCanSeePrinters());
  const { data: settings } = useBranchSettings(useCurrentBranchId());
  const isSwitchedOn = settings?.relayPrintWhenNoPrinter !== false;

  async function relay(
    kind: RelayKind,
    orderId: string,
    format: (order: PosOrder) => object,
  ): Promise<RelayResult> {
    if (!isSwitchedOn) {
      const error = 'El envío a otro equipo está desactivado en los ajustes de la sucursal.';
      return { ok: false, error };
    }
    const printer = pickRelayPrinter(printers, kind);
    if (!printer) {
      return { ok: false, error: 'No hay ninguna impresora configurada en el negocio.' };
    }
    try {
      const payloadJson = format(await fetchOrderById(orderId));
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
    relayReceipt: (orderId: string, meta: Partial<ReceiptMeta> = {}) =>
      relay('receipt', orderId, (order) =>
        formatReceipt(order, { ...meta, businessName: meta.businessName ?? 'Comprobante' }),
      ),
    relayKitchen: (orderId: string, options?: KitchenTicketOptions) =>
      relay('kitchen', orderId, (order) => formatKitchenTicket(order, options)),
  };
}
