import { AccountLockedError, RateLimitError } from '@/core/api/apiError';

/** The status that a request was refused with; undefined when no answer came. */
export function httpStatusOf(error: unknown): number | undefined {
  if (error instanceof RateLimitError) return 429;
  if (error instanceof AccountLockedError) return 423;
  const { status, response } = Object(error) as {
    status?: number;
    response?: { status?: number };
  };
  return status ?? response?.status;
}
