import { type NewTicket, oweTicket } from './ticketRecords';

/** Resolves once the device knows of a ticket. The code that prints is loaded when something is to be printed. */
export async function bringSoon(ticket: NewTicket) {
  await oweTicket(ticket);
  void import('./tellKitchen')
    .then(({ tellKitchen }) => tellKitchen(ticket))
    .catch(() => undefined);
}
