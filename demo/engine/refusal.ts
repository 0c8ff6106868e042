/*
 * Lets flows end a call by throwing, with the status, body fields and headers of the answer on the
 * error itself.
 */
import type { ContentfulStatusCode } from 'hono/utils/http-status';

type Extras = { fields?: Record<string, unknown>; headers?: Record<string, string> };

/** Thrown by a flow; the client gets `message`, `errorCode` and the extra fields. */
export class Refusal extends Error {
  constructor(
    readonly status: ContentfulStatusCode,
    readonly errorCode: string | null,
    message: string,
    readonly extras: Extras = {},
  ) {
    super(message);
  }

  /**
   * The extra fields are spread last, so one named `message` would replace the message.
   */
  get body() {
    return {
      statusCode: this.status,
      message: this.message,
      ...(this.errorCode && { errorCode: this.errorCode }),
      ...this.extras.fields,
    };
  }
}

/**
 * Only null and undefined count as missing; 0, false or an empty text is returned.
 */
export function found<T>(record: T | null | undefined, what: string): T {
  if (record === null || record === undefined)
    throw new Refusal(404, null, `No encontramos ${what}.`);
  return record;
}
