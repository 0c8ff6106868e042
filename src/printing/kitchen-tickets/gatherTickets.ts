import { dismissNotice, isNoticeShown } from '@/core/notices/addToast';
import type { TicketRecord } from './TicketRecord';

export type NamedTicket = Pick<TicketRecord, 'id' | 'rest' | 'tableLabel'>;

/**
 * While a printer is off or out of paper, there are many tickets: one notice names them all. `show` raises it and
 * answers its id.
 */
export function gatherTickets<Entry extends { ticket: NamedTicket }>(
  show: (entries: readonly Entry[]) => string,
) {
  const entries = new Map<string, Entry>();
  let notice = '';
  const showAll = () => {
    notice = show([...entries.values()]);
  };
  return {
    add(entry: Entry) {
      // Somebody has seen to the others.
      if (!isNoticeShown(notice)) entries.clear();
      entries.set(entry.ticket.id, entry);
      showAll();
    },
    /** It is known by now what became of it. */
    withdraw(ticketId: string) {
      if (!entries.delete(ticketId)) return;
      if (entries.size === 0) dismissNotice(notice);
      else if (isNoticeShown(notice)) showAll();
    },
  };
}

/** Of more than that, people read only whose they are. */
const WITH_DISHES = 3;

export function describeTickets(tickets: readonly NamedTicket[]): string {
  const hasRoom = tickets.length <= WITH_DISHES;
  // A sale has one for each printer.
  const texts = new Set(tickets.map((ticket) => describeTicket(ticket, hasRoom)));
  return [...texts].join(hasRoom ? '; ' : ', ');
}

function describeTicket({ rest, tableLabel }: NamedTicket, hasRoom: boolean) {
  const place = [tableLabel && `Mesa ${tableLabel}`, rest?.orderNumber && `#${rest.orderNumber}`]
    .filter(Boolean)
    .join(' · ');
  const dishes = rest?.items
    .map(({ quantity, productNameSnapshot }) => `${quantity}× ${productNameSnapshot}`)
    .join(', ');
  return [place, (hasRoom || !place) && dishes].filter(Boolean).join(': ');
}
