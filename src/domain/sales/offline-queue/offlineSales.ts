import { toDecimal } from '@/core/money/money';
import { hasFailed, type QueuedSale } from './queuedSale';

/** What a screen shows of a sale that the server still has to get. */
export type OfflineSale = {
  key: string;
  status: 'pending' | 'failed';
  /** What its queued payments come to; 0 for an open tab. */
  total: number;
  /** Lines of the order; 0 once that has been sent. */
  itemCount: number;
  createdAt: string;
  error: string | null;
  parts: { order: boolean; payments: number; adjustments: number };
  /** Where its guests sit who will pay later. */
  tableId?: string;
  drawer: QueuedSale['drawer'];
  /** The business that sold, where the queue knows it. */
  tenantId?: string;
};

/** Failed sales first, then the newest. */
export const listOfflineSales = (sales: readonly QueuedSale[]): OfflineSale[] =>
  sales.map(offlineSaleOf).sort(byUrgency);

function offlineSaleOf(sale: QueuedSale): OfflineSale {
  const { id, createdAt, error, tenantId, drawer, order, orderId, payments, adjustments } = sale;
  const isOrderQueued = order !== undefined && orderId === undefined;
  return {
    key: id,
    status: hasFailed(sale) ? 'failed' : 'pending',
    total: payments.reduce((sum, { amount }) => sum.plus(amount), toDecimal(0)).toNumber(),
    itemCount: isOrderQueued ? order.items.length : 0,
    createdAt,
    error,
    parts: {
      order: isOrderQueued,
      payments: payments.length,
      adjustments: adjustments.length,
    },
    tableId: isOrderQueued && payments.length === 0 ? order.tableId : undefined,
    drawer,
    tenantId,
  };
}

function byUrgency(a: OfflineSale, b: OfflineSale) {
  if (a.status !== b.status) return a.status === 'failed' ? -1 : 1;
  if (a.createdAt === b.createdAt) return 0;
  return a.createdAt > b.createdAt ? -1 : 1;
}
