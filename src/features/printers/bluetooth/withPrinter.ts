import type { FoundPrinter } from '@/printing/transport/ThermalTransport';

/** A printer is heard many times; some shells also report those without a name. */
export const withPrinter = (printers: readonly FoundPrinter[], printer: FoundPrinter) =>
  printers.some(({ deviceId }) => deviceId === printer.deviceId)
    ? printers
    : [...printers, { ...printer, name: printer.name.trim() || printer.deviceId }];
