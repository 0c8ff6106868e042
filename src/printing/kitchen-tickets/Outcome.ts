import type { TicketRecord } from './ticketRecords';

/** What became of a ticket. */
export type Outcome = Partial<TicketRecord> &
  Pick<TicketRecord, 'step'> & {
    /** The printer of another device, where whoever sold it has to hear that it is there now. */
    sentTo?: string;
    /** It was on paper before, and nothing was printed now. */
    cameOutBefore?: boolean;
    /** No printer takes it. */
    isNowhere?: boolean;
  };

export const DONE: Outcome = { step: 'done' };

/** Nobody waits for the dishes of such an order. A paid sale is taken back by giving all its money back. */
export const CALLED_OFF: readonly unknown[] = ['CANCELLED', 'VOIDED', 'REFUNDED'];
