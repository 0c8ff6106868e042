import type { TicketRecord } from './ticketRecords';

/** What became of a ticket. `printerName`: that of another device, which has it now. */
export type Outcome = Partial<TicketRecord> & Pick<TicketRecord, 'step'> & { printerName?: string };

export const DONE: Outcome = { step: 'done' };

/** Nobody waits for the dishes of such an order. */
export const CALLED_OFF: readonly unknown[] = ['CANCELLED', 'VOIDED'];
