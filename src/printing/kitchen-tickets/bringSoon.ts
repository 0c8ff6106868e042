import { ownTickets } from './ownTickets';
import type { NewTicket } from './TicketRecord';
import { oweTicket } from './ticketRecords';

/** Resolves once the device knows of a ticket. The code that prints is loaded when something is to be printed. */
export async function bringSoon(ticket: NewTicket) {
  const owing = oweTicket(ticket);
  const telling = owing
    .then(() => import('./bringTicket'))
    .then(({ bringNewTicket }) => bringNewTicket(ticket));
  void ownTickets.during(ticket.orderId, telling).catch(() => undefined);
  await owing;
}
