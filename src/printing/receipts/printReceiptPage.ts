import { hapticSuccess } from '@/core/haptics/haptics';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { printHtml } from '@/platform/printHtml';
import type { ReceiptMeta } from '../documents/formatReceipt';
import { receiptOf } from '../documents/receiptOf';
import { receiptToHtml } from './receiptToHtml';

/** Opens the system's print dialog, which can also save the receipt as a PDF. */
export async function printReceiptPage(order: PrintedOrder, meta: Partial<ReceiptMeta>) {
  await printHtml(receiptToHtml(await receiptOf(order, meta)));
  hapticSuccess();
}
