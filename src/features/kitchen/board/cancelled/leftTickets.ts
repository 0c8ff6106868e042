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
    tickets: tickets.some(({ orderId }) => orderId === ticket.orderId)
      ? tickets
      : [...tickets, ticket],
  }));

onClearUser(() => useLeftTickets.setState({ tickets: [] }));
