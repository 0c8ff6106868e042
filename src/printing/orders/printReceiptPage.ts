import { hapticSuccess } from '@/core/haptics/haptics';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { printHtml } from '@/platform/printHtml';
import { formatReceipt, type ReceiptMeta } from '../documents/formatReceipt';
import { receiptToHtml } from './receiptToHtml';

/** Opens the system's print dialog, which can also save the receipt as a PDF. */
export async function printReceiptPage(orderId: string, meta: ReceiptMeta) {
  await printHtml(receiptToHtml(formatReceipt(await fetchOrderById(orderId), meta)));
  hapticSuccess();
}
