import { failEarly } from './mayBeOnPaper';
import { PrintTransportError } from './PrintTransportError';
import type { ThermalPrinter } from './ThermalPrinter';
import { getThermalTransport, NO_TRANSPORT_TEXT } from './transportRegistry';

/** Rejects with what to tell people. `mayBeOnPaper` knows of such a failure whether it may have come out. */
export async function sendToPrinter(printer: ThermalPrinter, bytes: ArrayLike<number>) {
  const transport = await getThermalTransport();
  if (!transport) return failEarly(new PrintTransportError(NO_TRANSPORT_TEXT));
  await transport.connect(printer).catch(failEarly);
  await transport.write(printer, bytes);
}
