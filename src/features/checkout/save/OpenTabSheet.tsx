import { sheetOnDemand } from '@/ui';

/** Saves the cart unpaid: as an open account, a pickup or a delivery. Draw it while it is open. */
export const OpenTabSheet = sheetOnDemand(
  async () => (await import('./SaveOrderFaces')).SaveOrderFaces,
);
