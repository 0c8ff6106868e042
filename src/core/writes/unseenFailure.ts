import { mayBeDone } from '@/core/errors/failedWrite';
import { isOnItsWay } from './sendOnce';

/** It may be done, and nothing will tell: only people can see to it that it isn't done twice. */
export class UnsureWriteError extends Error {
  readonly code = 'WRITE_MAYBE_DONE';
}

/** How a write has failed that had left, and of which no list will tell. */
export const unseenFailure = (error: unknown) =>
  mayBeDone(error) && !isOnItsWay(error) ? new UnsureWriteError() : error;
