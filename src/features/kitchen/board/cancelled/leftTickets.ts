import { useEffect, useEffectEvent, useRef } from 'react';
import { create } from 'zustand';
import { onClearUser } from '@/core/session/clearUserHooks';
import type { KdsOrder } from '@/domain/kitchen/screens/types';

/** Tickets that somebody was at work on, until it is known that they were not cancelled, or the cook has read it. */
export const useLeftTickets = create<{ tickets: readonly KdsOrder[] }>(() => ({ tickets: [] }));

const without = (tickets: readonly KdsOrder[], id: string) =>
  tickets.filter(({ orderId }) => orderId !== id);

export const forgetTicket = (id: string) =>
  useLeftTickets.setState(({ tickets }) => ({ tickets: without(tickets, id) }));

/** Sees to it that its cook hears whether it was cancelled. */
export const lookAfter = (ticket: KdsOrder) =>
  useLeftTickets.setState(({ tickets }) => ({
    tickets: [...without(tickets, ticket.orderId), ticket],
  }));

onClearUser(() => useLeftTickets.setState({ tickets: [] }));

const isStarted = ({ items }: KdsOrder) => items.some(({ kdsStatus }) => kdsStatus !== 'PENDING');

/** Finds out which of a station's tickets leave its board with a dish begun. */
export function useTicketsLeaving(screenId: string, orders: readonly KdsOrder[]) {
  const shown = useRef({ screenId, orders });
  const compare = useEffectEvent(() => {
    const before = shown.current;
    shown.current = { screenId, orders };
    if (before.screenId !== screenId) return;
    const ids = new Set(orders.map(({ orderId }) => orderId));
    for (const ticket of before.orders) {
      if (!ids.has(ticket.orderId) && isStarted(ticket)) lookAfter(ticket);
    }
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the tickets are compared inside.
  useEffect(() => compare(), [screenId, orders]);
}
