import type { ThermalPrinter } from '../paired-printers/ThermalPrinter';
import { PrintTransportError } from './PrintTransportError';
import { getThermalTransport } from './transportRegistry';

/** Rejects with what to tell people. */
export async function sendToPrinter(printer: ThermalPrinter, bytes: ArrayLike<number>) {
  const transport = await getThermalTransport();
  if (!transport) {
    throw new PrintTransportError(
      'Bluetooth no disponible (se necesita la app instalada en el equipo).',
    );
  }
  await transport.connect(printer);
  await transport.write(printer, bytes);
}
