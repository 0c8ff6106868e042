import { laidOver } from '@/core/cache/tells';
import type { PosOrder } from './types';

/** A known order with what the service has told of it since. */
export function updatedOrder(known: PosOrder, { paidOnWeb, ...told }: PosOrder): PosOrder {
  // The service doesn't tell this one: it holds as of now, and its null says nothing of how the service writes.
  const { paidOnWeb: _before, ...before } = known;
  return { ...laidOver<Omit<PosOrder, 'paidOnWeb'>>(before, told), paidOnWeb };
}
