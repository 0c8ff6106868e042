import { useEffect } from 'react';
import { serviceNow } from '@/core/dates/serviceClock';
import { addToast } from '@/core/notices/addToast';
import { onlineOrderLabel } from '@/domain/orders/online/onlineOrderLabel';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { alertsUiStore } from './alertsUiStore';

/** A timer that is set for longer ends at once. */
const LONGEST_TIMER_MS = 2 ** 31 - 1;

/** An order for later can be accepted from its hour on, and no event tells of that hour. */
export function useScheduledOrderRing(waiting: readonly OnlineOrder[] | null, start: () => void) {
  useEffect(() => {
    function ring(order: OnlineOrder) {
      start();
      alertsUiStore.getState().pulse();
      addToast({
        title: 'Llegó la hora de un pedido programado',
        description: `${onlineOrderLabel(order)}: ya se puede aceptar.`,
        color: 'success',
        dedupeKey: `scheduled ${order.id}`,
      });
    }
    const timers = (waiting ?? []).flatMap((order) => {
      const delay = Date.parse(order.scheduledAt ?? '') - serviceNow();
      const isAhead = delay > 0 && delay <= LONGEST_TIMER_MS;
      return isAhead ? [setTimeout(ring, delay, order)] : [];
    });
    return () => timers.forEach(clearTimeout);
  }, [waiting, start]);
}
