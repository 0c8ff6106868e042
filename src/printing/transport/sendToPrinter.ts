import { isSignedIn } from '@/core/session/currentUserStore';
import { failEarly } from './mayBeOnPaper';
import { PrintTransportError } from './PrintTransportError';
import type { ThermalPrinter } from './ThermalPrinter';
import { getThermalTransport, NO_TRANSPORT_TEXT } from './transportRegistry';

/** Rejects with what to tell people. `mayBeOnPaper` knows of such a failure whether it may have come out. */
export async function sendToPrinter(printer: ThermalPrinter, bytes: ArrayLike<number>) {
  const transport = await getThermalTransport();
  if (!transport) return failEarly(new PrintTransportError(NO_TRANSPORT_TEXT));
  try {
    await transport.connect(printer).catch(failEarly);
    await transport.write(printer, bytes);
  } finally {
    // Nobody works here any more, and another device may be waiting for it.
    if (!isSignedIn()) void transport.disconnect(printer).catch(() => undefined);
  }
}
