import { queryClient } from '@/core/cache/queryClient';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { readTableCode } from '@/domain/room/tables/tableQueries';
import { formatReceipt, type ReceiptMeta } from './formatReceipt';
import { readHowPaid } from './readHowPaid';

/** The receipt of an order, with its table and its payments also where the caller doesn't know them. */
export async function receiptOf(order: PrintedOrder, meta: Partial<ReceiptMeta> = {}) {
  const [tableLabel, paid] = await Promise.all([
    meta.tableLabel ?? readTableCode(queryClient, order.tableId),
    meta.payments?.length || meta.isBill || meta.hidePrices
      ? null
      : readHowPaid(queryClient, order),
  ]);
  const businessName = meta.businessName ?? 'Comprobante';
  return formatReceipt(order, { ...meta, ...paid, businessName, tableLabel });
}
