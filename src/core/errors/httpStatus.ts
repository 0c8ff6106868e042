import { AccountLockedError, RateLimitError } from '@/core/api/apiError';

/** The status that a request was refused with, unless the refusal has a type of its own. */
export function httpStatusOf(error: unknown): unknown {
  const { status, response } = (error ?? {}) as {
    status?: unknown;
    response?: { status?: unknown };
  };
  return status ?? response?.status;
}

/** Whether a write may have been done although it failed: nobody knows without reading again. */
export const isUnanswered = (error: unknown) =>
  httpStatusOf(error) === undefined &&
  !(error instanceof RateLimitError || error instanceof AccountLockedError);
