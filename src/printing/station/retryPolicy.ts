import type { PrintJob } from '../print-jobs/PrintJob';

type BackoffPolicy = { baseMs: number; maxMs: number; jitterRatio: number };

/** A Bluetooth printer that was busy is free again within seconds. */
const BLE_BACKOFF: BackoffPolicy = { baseMs: 800, maxMs: 6000, jitterRatio: 0.25 };

const MAX_LOCAL_PRINT_ATTEMPTS = 3;

/** The wait after a failed attempt, of which the first is 0. `random` gives numbers from 0 to 1. */
export function nextBackoffMs(
  attempt: number,
  { baseMs, maxMs, jitterRatio } = BLE_BACKOFF,
  random = Math.random,
): number {
  const base = Math.min(baseMs * 2 ** Math.max(0, Math.floor(attempt)), maxMs);
  const jitter = (2 * random() - 1) * jitterRatio;
  return Math.max(0, Math.round(base * (1 + jitter)));
}

/** A job that the server counts at its limit already gets a single try. */
export const shouldRetryPrint = (
  attempt: number,
  { attempts, maxAttempts }: Pick<PrintJob, 'attempts' | 'maxAttempts'>,
  limit = MAX_LOCAL_PRINT_ATTEMPTS,
): boolean => attempt + 1 < limit && attempts < Math.max(1, maxAttempts);
