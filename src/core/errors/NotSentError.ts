/** The app itself has stopped a write before it left: there is nothing to look for at the service. */
export class NotSentError extends Error {
  /** Tells it from a request without an answer. */
  readonly status: number = 0;
}
