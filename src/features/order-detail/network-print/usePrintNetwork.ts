import { errorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useOneAtATime } from '@/core/writes/useOneAtATime';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { notePrintedBill } from '@/domain/sales/payments/printedBills';
import type { ReceiptMeta } from '@/printing/documents/formatReceipt';
import { kitchenTicketOf } from '@/printing/documents/kitchenTicketOf';
import { receiptOf } from '@/printing/documents/receiptOf';
import { createPrintJob } from '@/printing/print-jobs/createPrintJob';
import { jobTypeOf, type PaperKind } from '@/printing/print-jobs/jobTypes';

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
          const order = await fetchOrderById(orderId);
          const payloadJson = await (kind === 'kitchen'
            ? kitchenTicketOf(order)
            : receiptOf(order, extra));
          await createPrintJob({ printerId, orderId, type: jobTypeOf(kind), payloadJson });
          if (kind === 'receipt') notePrintedBill(order);
          addToast({ title: 'Enviado a la impresora de red', color: 'success' });
        } catch (error) {
          addToast(errorToast(error, 'No se pudo enviar a la impresora de red'));
        }
      }),
  };
}
