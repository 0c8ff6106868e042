import { create } from 'zustand';
import { onClearUser } from '@/core/session/clearUserHooks';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { KdsItem, KdsOrder } from '@/domain/kitchen/screens/types';

/** Another branch has other orders under the same numbers. */
type LeftTicket = KdsOrder & { branchId: string | null };

type LeftTickets = {
  /** Somebody was at work on them, until it is known that they were not cancelled, or the cook has read it. */
  tickets: readonly LeftTicket[];
  /** What was taken off orders while somebody made it, until the cook has read it. */
  takenOff: readonly LeftTicket[];
};

export const useLeftTickets = create<LeftTickets>(() => ({ tickets: [], takenOff: [] }));

const ofThisBranch = (ticket: KdsOrder): LeftTicket => ({
  ...ticket,
  branchId: useCurrentUserStore.getState().activeBranchId,
});

const without = (tickets: readonly LeftTicket[], id: string) =>
  tickets.filter(({ orderId }) => orderId !== id);

export const forgetTicket = (id: string) =>
  useLeftTickets.setState(({ tickets }) => ({ tickets: without(tickets, id) }));

/** Sees to it that its cook hears whether it was cancelled. */
export const lookAfter = (ticket: KdsOrder) =>
  useLeftTickets.setState(({ tickets }) => ({
    tickets: tickets.some(({ orderId }) => orderId === ticket.orderId)
      ? tickets
      : [...tickets, ofThisBranch(ticket)],
  }));

export const forgetTakenOff = (id: string) =>
  useLeftTickets.setState(({ takenOff }) => ({ takenOff: without(takenOff, id) }));

/** Tells the cook of lines that nobody waits for any more. */
export const tellTakenOff = (ticket: KdsOrder) =>
  useLeftTickets.setState(({ takenOff }) => {
    const unread = takenOff.find(({ orderId }) => orderId === ticket.orderId)?.items ?? [];
    const items = [...unread, ...ticket.items];
    return {
      takenOff: [...without(takenOff, ticket.orderId), ofThisBranch({ ...ticket, items })],
    };
  });

const begun = new Set<string>();

/** For a press that the server may not hear of: the cook goes on, and the line still reads "Pendiente". */
export const noteBegun = (lines: readonly Pick<KdsItem, 'id'>[]) => {
  for (const { id } of lines) begun.add(id);
};

/** Whether somebody has begun to make it. */
export const isBegun = ({ id, kdsStatus }: KdsItem) => begun.has(id) || kdsStatus !== 'PENDING';

/** How many units of each line were taken off a ticket that stayed. */
const unitsOff = new Map<string, number>();

export const unitsTakenOff = (lineId: string) => unitsOff.get(lineId) ?? 0;

export function noteTakenOff(lines: readonly KdsItem[]) {
  for (const { id, quantity } of lines) unitsOff.set(id, unitsTakenOff(id) + quantity);
}

onClearUser(() => {
  begun.clear();
  unitsOff.clear();
  useLeftTickets.setState({ tickets: [], takenOff: [] });
});
