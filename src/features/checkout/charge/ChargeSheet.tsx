import { sheetOnDemand } from '@/ui';

/** Charges the cart. Draw it while it is open. */
export const ChargeSheet = sheetOnDemand(
  async () => (await import('./CartChargeSheet')).CartChargeSheet,
);
