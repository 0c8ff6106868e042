/*
 * Counts a board's orders by urgency and recounts them on a ten-second timer, since the ages grow
 * even while the list of orders stays the same.
 */
import { useEffect, useState } from 'react';
import { serviceNow } from '@/core/dates/serviceClock';
import type { KitchenTicket } from './isOrderGroupReady';
import { urgencyCountsForOrders } from './ticketUrgency';

const COUNT_EVERY_MS = 10_000;

export function useBoardUrgency(orders: readonly KitchenTicket[], alertMinutes: unknown) {
  const [now, setNow] = useState(serviceNow);
  useEffect(() => {
    const timer = setInterval(() => setNow(serviceNow()), COUNT_EVERY_MS);
    return () => clearInterval(timer);
  }, []);
  return urgencyCountsForOrders(orders, alertMinutes, now);
}
