import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef } from 'react';
import { lookNow } from '@/core/cache/lookNow';
import { formatCLP } from '@/core/money/money';
import { dueOf, isClosed } from '@/domain/orders/orderActions';
import { orderQuery } from '@/domain/orders/orderQueries';
import type { PosOrder } from '@/domain/orders/types';
import { showDialog } from '@/ui';

/**
 * Asks people, once, before all that was paid of an order goes back while others have still to pay: services may close
 * it then, and nobody can charge the rest any more. What is ordered meanwhile is `mayEndCooking`'s question.
 */
export function useMayLeaveRest(order: PosOrder | undefined) {
  const client = useQueryClient();
  const unasked = useRef<number>(undefined);
  useEffect(() => {
    if (order) unasked.current ??= isClosed(order.status) ? 0 : dueOf(order);
  }, [order]);

  return async (): Promise<boolean> => {
    if (!order || !unasked.current) return true;
    const now = (await lookNow(client, orderQuery(order.id))) ?? order;
    const due = Math.min(dueOf(now), unasked.current);
    if (due < 1 || isClosed(now.status)) return true;
    const mayLeave = await showDialog({
      title: `¿Ya no se cobran los ${formatCLP(due)} que faltan?`,
      message:
        'Al devolver todo lo pagado, la orden puede cerrarse. Si alguien todavía paga lo que falta, cobralo antes.',
      cancelLabel: 'Volver',
      confirmLabel: 'Devolver igual',
      isDestructive: true,
    });
    if (mayLeave) unasked.current = 0;
    return mayLeave;
  };
}
