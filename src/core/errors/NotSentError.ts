/** The app itself has stopped a write before it left: there is nothing to look for at the service. */
export class NotSentError extends Error {
  /** Tells it from a request without an answer. */
  readonly status: number = 0;
}

/** Something turns out to be done that people did not know of. Their own write was not sent. */
export class EarlierWriteError extends NotSentError {}

/** Their own write was not sent, because the one before may be done, or still arrive. */
export class StillOpenError extends NotSentError {
  readonly code = 'WRITE_STILL_COMING';
}
