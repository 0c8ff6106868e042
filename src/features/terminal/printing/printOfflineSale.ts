import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { OFFLINE_ORDER_ID } from '@/domain/orders/buildOfflinePrintOrder';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { ReceiptMeta } from '@/printing/documents/formatReceipt';
import { bringTicket } from '@/printing/kitchen-tickets/tellKitchen';
import { oweTicket } from '@/printing/kitchen-tickets/ticketRecords';
import { printReceiptFromOrder } from '@/printing/paired-printers/printReceipt';
import { receiptPrinter, useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import { settingsAt } from '@/printing/relay/settingsAt';
import { printPapers } from './printPapers';

/** The ticket of a sale without a network. Where nobody can print it, the kitchen gets it with the upload. */
export const oweOfflineTicket = (order: PrintedOrder, tableLabel?: string | null) =>
  oweTicket({
    id: order.offlineId ?? order.id,
    // Some were paid before the network went away.
    orderId: order.id === OFFLINE_ORDER_ID ? null : order.id,
    dishes: order,
    tableLabel,
  });

/** The papers of a sale that the server hasn't heard of yet: the same as those of any other sale. */
export async function printOfflineSale(
  order: PrintedOrder,
  tableLabel: string | null | undefined,
  meta: ReceiptMeta,
) {
  const ticket = await oweOfflineTicket(order, tableLabel);
  const settings = await settingsAt(useCurrentUserStore.getState().activeBranchId);
  const isReceiptHere =
    settings?.autoprintReceiptOnPayment !== false &&
    receiptPrinter(useThermalPrinters.getState()) !== null;
  const printReceipt = () => printReceiptFromOrder(order, { ...meta, tableLabel });
  await printPapers({
    receipt: isReceiptHere
      ? async () => addToast((await printReceipt()) ? PRINTED : NOT_PRINTED)
      : undefined,
    kitchenTicket: () => bringTicket(ticket),
  });
}

const PRINTED: AddToastOptions = {
  title: 'Venta offline cobrada — ticket impreso. Se sincroniza al reconectar.',
  color: 'success',
};

const NOT_PRINTED: AddToastOptions = {
  title: 'Venta offline cobrada. No se pudo imprimir el ticket.',
  color: 'warning',
};
