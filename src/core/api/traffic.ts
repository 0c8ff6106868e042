import { retryAfterOf } from './apiError';
import type { ApiResponse } from './httpClient';

/** Whatever the service or a gate before it says. */
const LONGEST_REST_MS = 600_000;

let underWay = 0;
let restsUntil = 0;

/** The requests that are on their way, for what must not stand before any that people wait for. */
export const traffic = {
  /** Counts one of them until its answer is there. */
  async watch(sending: Promise<ApiResponse>): Promise<ApiResponse> {
    underWay++;
    try {
      const response = await sending;
      const wantsRest = response.status === 429 || response.headers.has('Retry-After');
      if (wantsRest) {
        const rest = Math.min(retryAfterOf(response.headers) * 1000, LONGEST_REST_MS);
        restsUntil = performance.now() + rest;
      }
      return response;
    } finally {
      underWay--;
    }
  },
  /** Whether there are none but `own`, and the service doesn't want to be left alone. */
  isFree: (own = 0) => underWay <= own && performance.now() >= restsUntil,
};
