import { sheetOnDemand } from '@/ui';

/** Undoes an order that nobody has paid. Draw it while it is open. */
export const VoidOrderSheet = sheetOnDemand(
  async () => (await import('./void/VoidOrderForm')).VoidOrderForm,
);
