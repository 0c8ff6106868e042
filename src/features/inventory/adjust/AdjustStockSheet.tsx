/*
 * Loads the adjusting form through a dynamic import, by way of sheetOnDemand.
 */
import { sheetOnDemand } from '@/ui';

export const AdjustStockSheet = sheetOnDemand(
  async () => (await import('./AdjustStock')).AdjustStock,
);
