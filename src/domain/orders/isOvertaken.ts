import type { QueryClient } from '@tanstack/react-query';
import { noteStatus } from './statusBefore';
import type { PosOrder } from './types';

/** More than change within the time that an answer may take. */
const KEPT = 1000;

/** When each order last changed, as far as the server has told it. */
const changedAt = new WeakMap<QueryClient, Map<string, string>>();

/**
 * Whether the server has told of an order as it was later: a slow answer, or an event that comes late, would bring back
 * what was paid since, and no list that lacks the order could tell.
 */
export function isOvertaken(client: QueryClient, order: PosOrder): boolean {
  const { id, updatedAt } = order;
  noteStatus(order);
  const known = changedAt.get(client) ?? new Map<string, string>();
  changedAt.set(client, known);
  if (updatedAt < (known.get(id) ?? '')) return true;
  // The latest stand last.
  known.delete(id);
  known.set(id, updatedAt);
  const [oldest] = known.size > KEPT ? known.keys() : [];
  if (oldest !== undefined) known.delete(oldest);
  return false;
}
