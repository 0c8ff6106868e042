import { extractErrorMessage } from './errorMessage';

/** A failure in one line, for forms that show it in place. */
export function errorText(error: unknown): string {
  const { title, description } = extractErrorMessage(error);
  return description ? `${title}: ${description}` : title;
}
