import { PrintTransportError } from './PrintTransportError';

/** What was given up must not touch the printer any more: the next ticket may be on its way. */
export function stopIfCancelled(signal: AbortSignal) {
  if (signal.aborted) {
    throw new PrintTransportError('La impresión fue cancelada antes de enviar.');
  }
}
