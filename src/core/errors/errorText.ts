import { extractErrorMessage, GENERIC_ERROR_MESSAGE } from './errorMessage';

type Options = {
  /** For failures of which nothing specific is known. */
  fallback?: string;
  /** False where what was sent is secret, or the failure was to be expected. */
  log?: boolean;
};

/** A failure in one line, where there is room for no more. */
export function errorText(error: unknown, { fallback, log }: Options = {}): string {
  const message = extractErrorMessage(error, { log });
  if (message === GENERIC_ERROR_MESSAGE && fallback !== undefined) return fallback;
  const { title, description } = message;
  return description ? `${title}. ${description}` : title;
}
