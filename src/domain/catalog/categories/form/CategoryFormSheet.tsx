/*
 * Puts off importing the category form until sheetOnDemand calls the loader.
 */
import { sheetOnDemand } from '@/ui';

export const CategoryFormSheet = sheetOnDemand(
  async () => (await import('./CategoryForm')).CategoryForm,
);
