import { scrubText } from './scrubText';
import { REDACTED } from './scrubUrl';

/** Where errors, and the service's answers, say what went wrong. */
const ABOUT_THE_FAULT = new Set([
  'code',
  'error',
  'errorCode',
  'message',
  'stack',
  'status',
  'url',
]);

/** Ids, words for a state, and kinds of errors. */
const HARMLESS = /^([\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}|[A-Z]+(_[A-Z]+)*|\w+Error)$/;

/** Something that was thrown without being an error may be a whole customer. */
export function scrubRecord(value: unknown, name = ''): unknown {
  if (typeof value === 'object' && value !== null) {
    if (Array.isArray(value)) return value.map((one) => scrubRecord(one, name));
    return Object.fromEntries(
      Object.entries(value).map(([field, content]) => [field, scrubRecord(content, field)]),
    );
  }
  if (typeof value === 'number') return scrubText(`${value}`) === `${value}` ? value : REDACTED;
  if (typeof value !== 'string' || HARMLESS.test(value)) return value;
  return ABOUT_THE_FAULT.has(name) ? scrubText(value) : REDACTED;
}
