import { steadyNow } from '@/core/dates/deviceClock';
import type { ThermalPrinter } from '../transport/ThermalPrinter';
import { getThermalTransport } from '../transport/transportRegistry';

const WARM_THROTTLE_MS = 20_000;

const lastStarts = new Map<string, number>();

/** Connects ahead of a sale, so that its tickets don't wait for that. A printer that is off gets a rest. */
export async function warmThermalPrinters(
  printers: readonly (ThermalPrinter | null | undefined)[],
  now = steadyNow(),
): Promise<void> {
  const transport = await getThermalTransport();
  if (!transport) return;
  for (const printer of printers) {
    if (!printer || transport.isConnected(printer)) continue;
    const lastStart = lastStarts.get(printer.deviceId) ?? Number.NEGATIVE_INFINITY;
    if (now - lastStart < WARM_THROTTLE_MS) continue;
    lastStarts.set(printer.deviceId, now);
    transport.connect(printer).catch(() => undefined);
  }
}
