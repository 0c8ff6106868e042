import { sheetOnDemand } from '@/ui';

/** Registers one movement and closes. */
export const CashMovementSheet = sheetOnDemand(
  async () => (await import('./CashMovementForm')).CashMovementForm,
);
