import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef } from 'react';
import { type KnownLines, linesOf, mayEndCooking } from './mayEndCooking';
import { useOrder } from './orderQueries';

/**
 * For what doesn't show the order's dishes, or covers them: whatever came since it was opened is asked
 * about before a step that takes it out of the kitchen.
 */
export function useMayEndCooking(orderId: string | null) {
  const client = useQueryClient();
  const { data: order } = useOrder(orderId);
  const known = useRef<KnownLines | null>(null);
  useEffect(() => {
    if (order) known.current ??= linesOf(order);
  }, [order]);
  return async (action: string) =>
    !orderId || !known.current || mayEndCooking(client, orderId, action, known.current);
}
