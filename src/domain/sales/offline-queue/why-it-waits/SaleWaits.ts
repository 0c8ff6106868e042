import type { QueuedSale } from '../storage/queuedSale';

type Known = Partial<Pick<QueuedSale, 'priceChange' | 'isRepeated'>>;

/** Whoever is here can't send the sale as it should be booked. It waits for somebody who can. */
export class SaleWaits extends Error {
  /** As if the service had refused it. */
  readonly status = 403;

  constructor(
    message: string,
    readonly obstacle?: QueuedSale['obstacle'],
    readonly known: Known = {},
  ) {
    super(message);
  }
}
