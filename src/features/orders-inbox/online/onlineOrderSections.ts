import { minutesSinceIso } from '@/core/dates/dates';
import { resolveInboxStatus } from '@/domain/orders/online/inboxStatus';
import type { OnlineOrder } from '@/domain/orders/online/types';

/** In the order in which the sections stand. */
export const BUCKET_LABEL = {
  action: 'Requieren acción',
  inProgress: 'En curso',
  closed: 'Cerrados',
} as const;

type Bucket = keyof typeof BUCKET_LABEL;

type OnlineOrderSection = { bucket: Bucket; label: string; orders: OnlineOrder[] };

const BUCKETS = Object.keys(BUCKET_LABEL) as Bucket[];

/** A customer who waits longer for an answer gives up. */
const STALE_MINUTES = 15;

/** Within a section the orders stay as they came. */
export const buildOnlineOrderSections = (orders: readonly OnlineOrder[]): OnlineOrderSection[] =>
  BUCKETS.map((bucket) => ({
    bucket,
    label: BUCKET_LABEL[bucket],
    orders: orders.filter((order) => orderBucket(order) === bucket),
  })).filter((section) => section.orders.length > 0);

/** One that ran out of time still wants an answer. */
export function orderBucket(order: Pick<OnlineOrder, 'status' | 'posOrderStatus'>): Bucket {
  if (order.status === 'PENDING') return 'action';
  const { tone } = resolveInboxStatus(order);
  return tone === 'pending' || tone === 'active' ? 'inProgress' : 'closed';
}

export const isStale = (createdAt: string, now: number, status: string) =>
  status === 'PENDING' && minutesSinceIso(createdAt, now) >= STALE_MINUTES;

type Expiring = Pick<OnlineOrder, 'status' | 'expiresAt' | 'rejectedReason'>;

export function isExpired({ status, expiresAt, rejectedReason }: Expiring, now: number): boolean {
  // The server cancels an order that ran out of time, and says so only in the reason.
  if (status === 'CANCELLED') return /expired/i.test(rejectedReason ?? '');
  return status === 'PENDING' && Date.parse(expiresAt ?? '') <= now;
}
