import type { TicketRecord } from '@/printing/kitchen-tickets/ticketRecords';
import type { PrintJob } from '@/printing/print-jobs/PrintJob';

/** A document that nobody saw come out. */
export type UnprintedJob = PrintJob & {
  /** A kitchen ticket that this device owes. The server knows nothing of it. */
  isOfDevice?: true;
};

export const jobOfTicket = ({
  id,
  orderId,
  problem,
  soldAt,
  rest,
  dishes,
}: TicketRecord): UnprintedJob => ({
  id,
  type: 'COMANDA_COCINA',
  status: 'FAILED',
  printerId: '',
  orderId,
  payloadJson: rest ?? dishes ?? null,
  attempts: 0,
  maxAttempts: 1,
  errorMessage: problem ?? null,
  createdAt: soldAt,
  isOfDevice: true,
});
