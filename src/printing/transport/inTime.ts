/*
 * Puts a time limit on a promise: running late becomes a `PrintTransportError` with the given
 * text, while a failure of the work itself passes through unchanged.
 */
import { withinLimit } from '@/core/api/timeLimit';
import { PrintTransportError } from './PrintTransportError';

/** Ends the wait, not the work. */
export async function inTime<T>(
  work: Promise<T>,
  milliseconds: number,
  lateText: string,
): Promise<T> {
  let isLate = false;
  const noteLate = () => {
    isLate = true;
  };
  try {
    return await withinLimit(work, { milliseconds, cancel: noteLate });
  } catch (error) {
    throw isLate ? new PrintTransportError(lateText) : error;
  }
}
