import { sheetOnDemand } from '@/ui';

/** The cashier counts the drawer, and the till closes with what they found. */
export const CloseSessionSheet = sheetOnDemand(
  async () => (await import('./CloseSession')).CloseSession,
);
