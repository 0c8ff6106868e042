import { isClosed } from './orderActions';
import type { PosOrder } from './types';

/** More than are open at once. */
const KEPT = 1000;

type Seen = Pick<PosOrder, 'status' | 'updatedAt'> & { before?: string };

const orders = new Map<string, Seen>();

/** The service doesn't tell when an order got its status, only when it changed in any way. */
export function noteStatus({ id, status, updatedAt }: PosOrder) {
  const known = orders.get(id);
  if (known && updatedAt < known.updatedAt) return;
  const before = known?.status === status ? known.before : known?.updatedAt;
  // The latest stand last.
  orders.delete(id);
  if (!isClosed(status)) orders.set(id, { status, updatedAt, before });
  const [oldest] = orders.size > KEPT ? orders.keys() : [];
  if (oldest !== undefined) orders.delete(oldest);
}

/** As an open order was then, it had another status. Undefined where nobody here has seen that. */
export const lastSeenBeforeStep = (id: string): string | undefined => orders.get(id)?.before;
