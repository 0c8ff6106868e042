import { isTimeout } from '@/core/api/timeLimit';
import { isConnectionFailure } from '@/core/errors/errorMessage';
import { errorText } from '@/core/errors/errorText';
import { failureText } from './transport/PrintTransportError';

/** An answer without a text, as gateways and servers that restart give it. */
const UNEXPLAINED = /^Request failed with status/;

/** Printers and the server word their failures themselves; the others' texts are in English. */
export function printFailureText(error: unknown): string {
  const text = failureText(error);
  const isForeign = isConnectionFailure(error) || isTimeout(error) || UNEXPLAINED.test(text);
  return isForeign ? errorText(error, { log: false }) : text;
}
