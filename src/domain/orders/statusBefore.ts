import { isClosed } from './orderActions';
import type { PosOrder, PosOrderItem } from './types';

/** More than are open at once. */
const KEPT = 1000;

type Seen = Pick<PosOrder, 'status' | 'updatedAt'> & {
  before?: string;
  /** By line, as this device first saw it with that status. */
  units: ReadonlyMap<string, number>;
};

const orders = new Map<string, Seen>();

/** The service doesn't tell when an order got its status, only when it changed in any way. */
export function noteStatus({ id, status, updatedAt, items = [] }: PosOrder) {
  const known = orders.get(id);
  if (known && updatedAt < known.updatedAt) return;
  const before = known?.status === status ? known.before : known?.updatedAt;
  const earlier = known?.status === status ? known.units : [];
  const units = new Map([...items.map((item) => [item.id, item.quantity] as const), ...earlier]);
  // The latest stand last.
  orders.delete(id);
  if (!isClosed(status)) orders.set(id, { status, updatedAt, before, units });
  const [oldest] = orders.size > KEPT ? orders.keys() : [];
  if (oldest !== undefined) orders.delete(oldest);
}

/** As an open order was then, it had another status. Undefined where nobody here has seen that. */
export const lastSeenBeforeStep = (id: string): string | undefined => orders.get(id)?.before;

/** Whether there is more of a line since then: services may add to an equal one instead of making another. */
export const hasGrownSinceStep = (
  orderId: string,
  { id, quantity }: Pick<PosOrderItem, 'id' | 'quantity'>,
): boolean => quantity > (orders.get(orderId)?.units.get(id) ?? quantity);
