import type { TicketRecord } from '@/printing/kitchen-tickets/ticketRecords';
import type { PrintJob } from '@/printing/print-jobs/PrintJob';

/** A document that nobody saw come out. */
export type UnprintedJob = PrintJob & {
  /** A kitchen ticket that this device owes. The server knows nothing of it. */
  isOfDevice?: true;
  tableLabel?: string | null;
};

export const jobOfTicket = ({
  id,
  orderId,
  problem,
  soldAt,
  rest,
  dishes,
  tableLabel,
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
  tableLabel,
  isOfDevice: true,
});
