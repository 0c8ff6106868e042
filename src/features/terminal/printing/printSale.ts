import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { ReceiptMeta } from '@/printing/documents/formatReceipt';
import { withKnownChoices } from '@/printing/documents/withKnownChoices';
import { bringTicket } from '@/printing/kitchen-tickets/tellKitchen';
import { oweTicket } from '@/printing/kitchen-tickets/ticketRecords';
import { tellQueued } from '@/printing/orders/tellQueued';
import { printReceipt } from '@/printing/paired-printers/printReceipt';
import { receiptPrinter, useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';
import { mayRelay, relayReceipt } from '@/printing/relay/relayPaper';
import { settingsAt } from '@/printing/relay/settingsAt';
import { getThermalTransport } from '@/printing/transport/transportRegistry';
import { printPapers } from './printPapers';

/** The papers of a paid sale: the receipt, then the kitchen ticket. Here, or else where another device prints. */
export async function printSale(orderId: string, sold: PrintedOrder, meta: ReceiptMeta) {
  const ticket = await oweTicket({ id: sold.offlineId ?? orderId, orderId, dishes: sold });
  const branchId = useCurrentUserStore.getState().activeBranchId;
  const wantsReceipt = (await settingsAt(branchId))?.autoprintReceiptOnPayment !== false;
  const paired = useThermalPrinters.getState();
  const hasPrinters = paired.printers.length > 0 && (await getThermalTransport()) !== null;
  if (!hasPrinters) {
    const [ticketAt, receiptAt] = await Promise.all([
      bringTicket(ticket),
      wantsReceipt ? sendReceipt(orderId, branchId, meta) : null,
    ]);
    return tellQueued({ ticketAt, receiptAt, receipt: { orderId, meta } });
  }

  const isReceiptHere = wantsReceipt && receiptPrinter(paired) !== null;
  if (wantsReceipt && !isReceiptHere) addToast(NO_RECEIPT_PRINTER);
  await printPapers({
    receipt: isReceiptHere ? () => printCopy(orderId, sold, meta) : undefined,
    kitchenTicket: async () => tellQueued({ ticketAt: await bringTicket(ticket) }),
  });
}

async function printCopy(orderId: string, sold: PrintedOrder, meta: ReceiptMeta) {
  const paid = await fetchOrderById(orderId).catch(() => undefined);
  const isPrinted = await printReceipt(orderId, meta, paid && withKnownChoices(paid, sold));
  if (!isPrinted) addToast(NOT_PRINTED);
}

async function sendReceipt(orderId: string, branchId: string | null, meta: ReceiptMeta) {
  if (!(await mayRelay(branchId))) return null;
  const result = await relayReceipt({ orderId, branchId }, meta);
  if (result.ok) return result.printerName;
  addToast(NOT_PRINTED);
  return null;
}

const NO_RECEIPT_PRINTER: AddToastOptions = {
  title: 'Venta cobrada — sin impresora de recibo asignada, el ticket no se imprimió.',
  color: 'warning',
};

const NOT_PRINTED: AddToastOptions = {
  title: 'No se pudo imprimir el ticket. Reimprimí desde el menú.',
  color: 'warning',
};
