/*
 * Makes the receipt's document from an order and offers it to the queue of a printer that the
 * caller has chosen. An order that can't be read and a paper that isn't accepted both end as null,
 * so the caller has a single case to handle by other means.
 */
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { ReceiptMeta } from '../documents/formatReceipt';
import { receiptOf } from '../documents/receiptOf';
import type { PlaceInQueue } from '../places/whereItPrints';
import { queuePaper } from '../print-jobs/queuePaper';

type Receipt = {
  orderId: string;
  branchId: string | null;
  meta: ReceiptMeta;
  /** Spares reading it. */
  order?: PrintedOrder;
};

export type QueuedReceipt = { jobId: string; printer: PlaceInQueue['printer'] };

/** Answers where it is now. Null when the service didn't take it. */
export async function queueReceipt(
  { printer }: PlaceInQueue,
  { orderId, branchId, meta, order }: Receipt,
): Promise<QueuedReceipt | null> {
  // Only this read is caught: a failure while the document is made rejects instead of answering
  // null.
  const sold = order ?? (await fetchOrderById(orderId).catch(() => null));
  if (!sold) return null;
  const document = await receiptOf(sold, meta);
  const sent = await queuePaper(printer, { kind: 'receipt', orderId, branchId, document });
  return sent.ok ? { jobId: sent.job.id, printer } : null;
}
