import { create } from 'zustand';
import { onClearUser } from '@/core/session/clearUserHooks';
import type { KdsOrder } from '@/domain/kitchen/screens/types';

type LeftTickets = {
  /** Somebody was at work on them, until it is known that they were not cancelled, or the cook has read it. */
  tickets: readonly KdsOrder[];
  /** What was taken off orders while somebody made it, until the cook has read it. */
  takenOff: readonly KdsOrder[];
};

export const useLeftTickets = create<LeftTickets>(() => ({ tickets: [], takenOff: [] }));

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

export const forgetTakenOff = (id: string) =>
  useLeftTickets.setState(({ takenOff }) => ({ takenOff: without(takenOff, id) }));

/** Tells the cook of lines that nobody waits for any more. */
export const tellTakenOff = (ticket: KdsOrder) =>
  useLeftTickets.setState(({ takenOff }) => {
    const unread = takenOff.find(({ orderId }) => orderId === ticket.orderId)?.items ?? [];
    const items = [...unread, ...ticket.items];
    return { takenOff: [...without(takenOff, ticket.orderId), { ...ticket, items }] };
  });

const begun = new Set<string>();

/** For a press that the server may not hear of: the cook goes on, and the ticket still reads "Pendiente". */
export const noteBegun = (orderId: string) => void begun.add(orderId);

/** Whether somebody is at work on a ticket. */
export const isBegun = ({ orderId, items }: KdsOrder) =>
  begun.has(orderId) || items.some(({ kdsStatus }) => kdsStatus !== 'PENDING');

onClearUser(() => {
  begun.clear();
  useLeftTickets.setState({ tickets: [], takenOff: [] });
});
