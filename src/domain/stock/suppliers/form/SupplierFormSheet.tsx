/*
 * Defers importing the supplier form until `sheetOnDemand` calls the loader.
 */
import { sheetOnDemand } from '@/ui';

export const SupplierFormSheet = sheetOnDemand(
  async () => (await import('./SupplierForm')).SupplierForm,
);
