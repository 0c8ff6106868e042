import { addToast } from '@/core/notices/addToast';
import type { ReceiptMeta } from '@/printing/documents/formatReceipt';
import type { PrintedOrder } from '@/printing/documents/printedOrder';
import { printReceiptFromOrder } from '@/printing/paired-printers/printReceipt';
import { receiptPrinter, useThermalPrinters } from '@/printing/paired-printers/thermalPrinters';

/** The receipt of a sale that the server hasn't heard of yet. */
export async function printOfflineSale(sale: PrintedOrder, meta: ReceiptMeta) {
  if (!receiptPrinter(useThermalPrinters.getState())) return;
  const isPrinted = await printReceiptFromOrder(sale, meta);
  addToast(
    isPrinted
      ? {
          title: 'Venta offline cobrada — ticket impreso. Se sincroniza al reconectar.',
          color: 'success',
        }
      : {
          title: 'Venta offline cobrada. No se pudo imprimir el ticket.',
          color: 'warning',
        },
  );
}
