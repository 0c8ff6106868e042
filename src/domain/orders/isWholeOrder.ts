import { tells } from '@/core/cache/tells';
import type { PosOrder } from './types';

const TEXTS = ['id', 'status', 'locationId', 'createdAt', 'updatedAt'] as const;

/** Whether an event or an answer tells all that lists and accounts show of an order. */
export function isWholeOrder(value: unknown): value is PosOrder {
  const order = (value ?? {}) as Partial<PosOrder>;
  return (
    TEXTS.every((field) => typeof order[field] === 'string') &&
    Array.isArray(order.items) &&
    order.total !== undefined &&
    tells(order, 'tableId')
  );
}
