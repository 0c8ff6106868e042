import { queryClient } from '@/core/cache/queryClient';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import { readTableCode } from '@/domain/room/tables/tableQueries';
import { formatReceipt, type ReceiptMeta } from './formatReceipt';

/** The receipt of an order, with its table also where the caller doesn't know that. */
export const receiptOf = async (order: PrintedOrder, meta: Partial<ReceiptMeta> = {}) =>
  formatReceipt(order, {
    ...meta,
    businessName: meta.businessName ?? 'Comprobante',
    tableLabel: meta.tableLabel ?? (await readTableCode(queryClient, order.tableId)),
  });
