import type { PosOrder } from '@/domain/orders/types';
import { unitsOf } from '../cart/linesLeft';

type Sent = {
  /** How many dishes its cart had. */
  units: number;
  /** The ids of the lines that its cart may have got there since, without anybody having heard of that. */
  addedIds?: readonly string[];
};

/**
 * Whether a colleague has gone on with the order that a cart was sent as: it is theirs, too, and nobody cancels it for
 * that cart.
 */
export function hasOthersDishes(
  { items = [] }: Partial<Pick<PosOrder, 'items'>>,
  { units, addedIds = [] }: Sent,
): boolean {
  const asSent = items.filter(({ offlineId }) => !offlineId || !addedIds.includes(offlineId));
  // A service that answers in short names none at all.
  return items.length > 0 && unitsOf(items) !== units && unitsOf(asSent) !== units;
}
