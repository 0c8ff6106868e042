import type { ThermalPrinter } from '../paired-printers/ThermalPrinter';
import { PrintTransportError } from './PrintTransportError';
import { getThermalTransport, NO_TRANSPORT_TEXT } from './transportRegistry';

/** Rejects with what to tell people. */
export async function sendToPrinter(printer: ThermalPrinter, bytes: ArrayLike<number>) {
  const transport = await getThermalTransport();
  if (!transport) {
    throw new PrintTransportError(NO_TRANSPORT_TEXT);
  }
  await transport.connect(printer);
  await transport.write(printer, bytes);
}
