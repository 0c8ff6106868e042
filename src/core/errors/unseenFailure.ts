import { extractErrorCode } from './errorMessage';
import { mayBeDone } from './failedWrite';

const ON_ITS_WAY = 'WRITE_ON_ITS_WAY';

/** The same failure, so that nobody asks the service about it a second time. */
export const stillOnItsWay = (error: unknown) =>
  Object.assign(error instanceof Error ? error : new Error(), { code: ON_ITS_WAY });

/** Whether people have stopped waiting for a write that may still be done: pressed again, it isn't repeated. */
export const isOnItsWay = (error: unknown) => extractErrorCode(error) === ON_ITS_WAY;

/** It may be done, and nothing will tell: only people can see to it that it isn't done twice. */
export class UnsureWriteError extends Error {
  readonly code = 'WRITE_MAYBE_DONE';
}

/** How a write has failed that had left, and of which no list will tell. */
export const unseenFailure = (error: unknown) =>
  mayBeDone(error) && !isOnItsWay(error) ? new UnsureWriteError() : error;
