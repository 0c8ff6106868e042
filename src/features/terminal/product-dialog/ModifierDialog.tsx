import { sheetOnDemand } from '@/ui';

/** Sets up one product, and stores it in the cart by itself. */
export const ModifierDialog = sheetOnDemand(
  async () => (await import('./ConfigurationDialog')).ConfigurationDialog,
);
