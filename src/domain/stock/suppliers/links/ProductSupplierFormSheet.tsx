/*
 * Loads the link form through a dynamic import, apart from this module's static ones.
 */
import { sheetOnDemand } from '@/ui';

export const ProductSupplierFormSheet = sheetOnDemand(
  async () => (await import('./ProductSupplierForm')).ProductSupplierForm,
);
