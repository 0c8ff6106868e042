import { extractErrorMessage } from '@/core/errors/errorMessage';

/** One line for beside the form. What was sent is secret, so the failure stays out of the log. */
export function failureText(error: unknown): string {
  const { title, description } = extractErrorMessage(error, { log: false });
  return description ?? title;
}
