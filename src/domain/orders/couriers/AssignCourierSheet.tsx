/*
 * Puts the sheet behind a dynamic import, apart from its callers' code.
 */
import { sheetOnDemand } from '@/ui';

export const AssignCourierSheet = sheetOnDemand(
  async () => (await import('./AssignCourier')).AssignCourier,
);
