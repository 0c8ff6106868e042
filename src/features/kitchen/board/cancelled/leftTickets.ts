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

const begun = new Set<string>();

/** For a press that the server may not hear of: the cook goes on, and the ticket still reads "Pendiente". */
export const noteBegun = (orderId: string) => void begun.add(orderId);

/** Whether somebody is at work on a ticket. */
export const isBegun = ({ orderId, items }: KdsOrder) =>
  begun.has(orderId) || items.some(({ kdsStatus }) => kdsStatus !== 'PENDING');

onClearUser(() => {
  begun.clear();
  useLeftTickets.setState({ tickets: [] });
});
