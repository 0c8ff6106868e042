import { problemOf, type TicketRecord } from '@/printing/kitchen-tickets/TicketRecord';
import type { PrintJob } from '@/printing/print-jobs/PrintJob';

/** A document that nobody saw come out. */
export type UnprintedJob = PrintJob & {
  /** A kitchen ticket that this device owes. The server knows nothing of it. */
  isOfDevice?: true;
  tableLabel?: string | null;
};

export const jobOfTicket = (ticket: TicketRecord): UnprintedJob => ({
  id: ticket.id,
  type: 'COMANDA_COCINA',
  status: 'FAILED',
  printerId: '',
  orderId: ticket.orderId,
  payloadJson: ticket.rest ?? ticket.dishes ?? null,
  attempts: 0,
  maxAttempts: 1,
  errorMessage: problemOf(ticket) ?? null,
  createdAt: ticket.soldAt,
  tableLabel: ticket.tableLabel,
  isOfDevice: true,
});
