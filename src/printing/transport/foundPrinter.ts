import type { FoundPrinter } from './ThermalTransport';

/** Starts with what is usual; people correct it on the printer's card. */
export const foundPrinter = (deviceId: string, name: string): FoundPrinter => ({
  deviceId,
  name,
  cols: 48,
  hasAutoCutter: true,
});
