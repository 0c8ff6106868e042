/*
 * Turns the flat list of queued writes into one entry per sale for display. Items are grouped by
 * the offline id of their order, each group is summed up, and the result is sorted. It is computed
 * from the items alone and changes none of them.
 */
import { toDecimal } from '@/core/money/money';
import { hasFailed, type SyncItem } from './syncItem';

/** What the queue still holds of one sale. */
export type OfflineSale = {
  key: string;
  status: 'pending' | 'failed';
  itemIds: number[];
  /** What its queued payments come to; 0 for an open tab. */
  total: number;
  /** Lines of the order; 0 once that has been sent. */
  itemCount: number;
  createdAt: string;
  error: string | null;
  parts: { order: boolean; payments: number; adjustments: number };
  /** The business that sold, where the queue knows it. */
  tenantId?: string;
};

/** Failed sales first, then the newest. */
export function groupOfflineSales(items: readonly SyncItem[]): OfflineSale[] {
  const groups = new Map<string, SyncItem[]>();
  for (const item of items) {
    const key = saleKey(item);
    groups.set(key, [...(groups.get(key) ?? []), item]);
  }
  return [...groups].map(([key, group]) => saleOf(key, group)).sort(byUrgency);
}

/**
 * The order's id comes first, because a payment can carry an offline id of its own and would
 * otherwise form a separate sale. An item with neither stands alone, as in "solo-2".
 */
const saleKey = ({ id, payload }: SyncItem) =>
  payload.__orderOfflineId ?? payload.offlineId ?? `solo-${id}`;

/**
 * One failed item makes the whole sale failed, and its error is preferred to that of an item still
 * being retried. The earliest createdAt is found by sorting text, which works for ISO timestamps
 * of one format.
 */
function saleOf(key: string, items: readonly SyncItem[]): OfflineSale {
  const ofType = (type: SyncItem['entityType']) => items.filter((item) => item.entityType === type);
  const [order] = ofType('order');
  const payments = ofType('payment');
  const failed = items.filter(hasFailed);
  return {
    key,
    status: failed.length > 0 ? 'failed' : 'pending',
    itemIds: items.map(({ id }) => id),
    total: payments
      .reduce((sum, { payload }) => sum.plus(amountOf(payload)), toDecimal(0))
      .toNumber(),
    itemCount: Array.isArray(order?.payload.items) ? order.payload.items.length : 0,
    createdAt: items.map(({ createdAt }) => createdAt).sort()[0] ?? '',
    error: [...failed, ...items].find(({ error }) => error)?.error ?? null,
    parts: {
      order: order !== undefined,
      payments: payments.length,
      adjustments: ofType('adjustment').length,
    },
    tenantId: items.find(({ tenantId }) => tenantId)?.tenantId,
  };
}

/**
 * A payload is not checked further when read, so anything but a finite number adds 0 instead of
 * spoiling the total.
 */
const amountOf = ({ amount }: SyncItem['payload']) =>
  typeof amount === 'number' && Number.isFinite(amount) ? amount : 0;

function byUrgency(a: OfflineSale, b: OfflineSale) {
  if (a.status !== b.status) return a.status === 'failed' ? -1 : 1;
  if (a.createdAt === b.createdAt) return 0;
  return a.createdAt > b.createdAt ? -1 : 1;
}
