import { sheetOnDemand } from '@/ui';

/** Divides an order by its lines and charges each part. Draw it while it is open. */
export const SplitByItemSheet = sheetOnDemand(
  async () => (await import('./split-by-item/SplitByItem')).SplitByItem,
);
