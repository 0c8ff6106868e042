import { sheetOnDemand } from '@/ui';

/** Pairs this device's own printers, and decides what each one prints. */
export const ThermalPrintersSheet = sheetOnDemand(
  async () => (await import('./PairedPrintersSheet')).PairedPrintersSheet,
);
