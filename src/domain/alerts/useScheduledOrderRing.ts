import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef } from 'react';
import { lookNow } from '@/core/cache/lookNow';
import { addToast } from '@/core/notices/addToast';
import { useMinute } from '@/domain/live/clock/useMinute';
import { onlineOrderLabel } from '@/domain/orders/online/onlineOrderLabel';
import { onlineOrderQuery } from '@/domain/orders/online/onlineOrderQueries';
import { isFutureScheduledOrder } from '@/domain/orders/online/scheduledOrder';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { alertsUiStore } from './alertsUiStore';

/** An order for later can be accepted from its hour on, and no event tells of that hour. */
export function useScheduledOrderRing(waiting: readonly OnlineOrder[] | null, start: () => void) {
  const client = useQueryClient();
  const now = useMinute();
  /** Those whose hour nobody has heard of yet. */
  const ahead = useRef(new Set<string>());
  useEffect(() => {
    async function ring(order: OnlineOrder) {
      // Where the device has slept past the hour, a colleague may have accepted it since.
      const current = await lookNow(client, onlineOrderQuery(order.id));
      if (!current) ahead.current.add(order.id);
      if (current?.status !== 'PENDING') return;
      start();
      alertsUiStore.getState().pulse();
      addToast({
        title: 'Llegó la hora de un pedido programado',
        description: `${onlineOrderLabel(order)}: ya se puede aceptar.`,
        color: 'success',
        dedupeKey: `scheduled ${order.id}`,
      });
    }
    for (const order of waiting ?? []) {
      if (isFutureScheduledOrder(order, now)) ahead.current.add(order.id);
      else if (ahead.current.delete(order.id)) void ring(order);
    }
  }, [waiting, now, start, client]);
}
