import { AccountLockedError, RateLimitError } from '@/core/api/apiError';

/** The status that a request was refused with, unless the refusal has a type of its own. */
export function httpStatusOf(error: unknown): unknown {
  const { status, response } = (error ?? {}) as {
    status?: unknown;
    response?: { status?: unknown };
  };
  return status ?? response?.status;
}

/** What a gateway answers when it heard nothing from the server behind it. */
const SILENT_SERVER: readonly unknown[] = [502, 504];

/** Whether a write may have been done although it failed: nobody knows without reading again. */
export function isUnanswered(error: unknown): boolean {
  if (error instanceof RateLimitError || error instanceof AccountLockedError) return false;
  const status = httpStatusOf(error);
  return status === undefined || SILENT_SERVER.includes(status);
}
