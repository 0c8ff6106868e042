import { isConnectionFailure } from '@/core/errors/errorMessage';
import { errorText } from '@/core/errors/errorText';
import { failureText } from './transport/PrintTransportError';

/** Printers and the server word their failures themselves; the network's are in English. */
export const printFailureText = (error: unknown): string =>
  isConnectionFailure(error) || (error as Error | null)?.name === 'TimeoutError'
    ? errorText(error)
    : failureText(error);
