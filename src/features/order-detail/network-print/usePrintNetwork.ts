/*
 * Queues an order's receipt or kitchen ticket for a printer of the business. enqueue runs one call
 * at a time, takes its path by the kind of paper and ends in a toast, so callers need only wait
 * for it.
 */
import { errorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { notePrintedBill } from '@/domain/sales/payments/printedBills';
import type { ReceiptMeta } from '@/printing/documents/formatReceipt';
import { receiptOf } from '@/printing/documents/receiptOf';
import { queueByHand } from '@/printing/kitchen-tickets/queueByHand';
import { createPrintJob } from '@/printing/print-jobs/createPrintJob';
import { jobTypeOf, type PaperKind } from '@/printing/print-jobs/jobTypes';
import { tellUnlessOut } from '@/printing/receipts/tellUnlessOut';
import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';

async function queueReceipt(orderId: string, printer: BackendPrinter, meta: Partial<ReceiptMeta>) {
  // Read before the first await, so that a change of branch during the requests does not slip into
  // this receipt.
  const { activeBranchId: branchId } = useCurrentUserStore.getState();
  const order = await fetchOrderById(orderId);
  const payloadJson = await receiptOf(order, meta);
  const job = { printerId: printer.id, orderId, type: jobTypeOf('receipt'), payloadJson };
  const { id: jobId } = await createPrintJob(job);
  // Comes after the job exists: if createPrintJob throws, the bill is not noted as printed.
  notePrintedBill(order);
  // Not awaited, since watching the job may take long: the success toast tells that the paper was
  // queued, not that it came out.
  void tellUnlessOut({ jobId, printer }, { orderId, branchId, meta }, { isRoutine: false });
}

/** Sends an order's papers to a printer of the business. Reports its failures itself. */
export function usePrintNetwork() {
  const { run, isRunning } = useOneAtATime();
  return {
    isEnqueuing: isRunning,
    enqueue: (
      orderId: string,
      printer: BackendPrinter,
      kind: PaperKind,
      extra: Partial<ReceiptMeta> = {},
    ) =>
      run(async () => {
        try {
          // A falsy answer from queueByHand ends this without the success toast; whatever throws
          // on either path lands in the catch below.
          if (kind === 'receipt') await queueReceipt(orderId, printer, extra);
          else if (!(await queueByHand(orderId, printer))) return;
          addToast({ title: 'Enviado a la impresora de red', color: 'success' });
        } catch (error) {
          addToast(errorToast(error, 'No se pudo enviar a la impresora de red'));
        }
      }),
  };
}
