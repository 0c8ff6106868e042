import { lateCode } from '@/platform/screenCode/lateCode';
import { LateSheet } from '@/ui';

const code = lateCode(async () => (await import('./PairedPrintersSheet')).PairedPrintersSheet);

/** Pairs this device's own printers, and decides what each one prints. */
export const ThermalPrintersSheet = (props: { onClose: () => void }) => (
  <LateSheet code={code} {...props} />
);
