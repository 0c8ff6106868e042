import { type ErrorMessage, extractErrorMessage, GENERIC_ERROR_MESSAGE } from './errorMessage';

const FORMS = {
  line: ({ title, description }: ErrorMessage) =>
    description ? `${title}: ${description}` : title,
  sentences: ({ title, description }: ErrorMessage) =>
    description ? `${title}. ${description}` : title,
  /** Beside the field or the button that it is about. */
  reason: ({ title, description }: ErrorMessage) => description ?? title,
  /** Where a notice says the rest. */
  title: ({ title }: ErrorMessage) => title,
};

type Options = {
  form?: keyof typeof FORMS;
  /** For failures of which nothing specific is known. */
  fallback?: string;
  /** False where what was sent is secret, or the failure was to be expected. */
  log?: boolean;
};

/** A failure in one text, where there is room for no more. */
export function errorText(error: unknown, { form = 'line', fallback, log }: Options = {}): string {
  const message = extractErrorMessage(error, { log });
  if (message === GENERIC_ERROR_MESSAGE && fallback !== undefined) return fallback;
  return FORMS[form](message);
}
