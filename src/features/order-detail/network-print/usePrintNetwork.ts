import { errorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { notePrintedBill } from '@/domain/sales/payments/printedBills';
import type { ReceiptMeta } from '@/printing/documents/formatReceipt';
import { receiptOf } from '@/printing/documents/receiptOf';
import { queueByHand } from '@/printing/kitchen-tickets/queueByHand';
import { createPrintJob } from '@/printing/print-jobs/createPrintJob';
import { jobTypeOf, type PaperKind } from '@/printing/print-jobs/jobTypes';

async function queueReceipt(orderId: string, printerId: string, extra: Partial<ReceiptMeta>) {
  const order = await fetchOrderById(orderId);
  const payloadJson = await receiptOf(order, extra);
  await createPrintJob({ printerId, orderId, type: jobTypeOf('receipt'), payloadJson });
  notePrintedBill(order);
}

/** Sends an order's papers to a printer of the business. Reports its failures itself. */
export function usePrintNetwork() {
  const { run, isRunning } = useOneAtATime();
  return {
    isEnqueuing: isRunning,
    enqueue: (
      orderId: string,
      printerId: string,
      kind: PaperKind,
      extra: Partial<ReceiptMeta> = {},
    ) =>
      run(async () => {
        try {
          if (kind === 'receipt') await queueReceipt(orderId, printerId, extra);
          else if (!(await queueByHand(orderId, printerId))) return;
          addToast({ title: 'Enviado a la impresora de red', color: 'success' });
        } catch (error) {
          addToast(errorToast(error, 'No se pudo enviar a la impresora de red'));
        }
      }),
  };
}
