import type { PriceChange } from './priceChange';
import type { Obstacle } from './queuedSale';

/** Whoever is here can't send the sale as it should be booked. It waits for somebody who can. */
export class SaleWaits extends Error {
  /** As if the service had refused it. */
  readonly status = 403;

  constructor(
    message: string,
    readonly obstacle?: Obstacle,
    readonly priceChange?: PriceChange,
  ) {
    super(message);
  }
}
