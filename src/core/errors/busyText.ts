import { RateLimitError } from '@/core/api/apiError';

/** For whoever takes money while the service turns people away because too many ask. Nothing for other failures. */
export const busyText = (error: unknown): string | undefined =>
  error instanceof RateLimitError
    ? `El sistema está ocupado. Reintentá en ${error.retryAfter} s.`
    : undefined;
