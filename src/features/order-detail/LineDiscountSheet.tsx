import { sheetOnDemand } from '@/ui';

/** Takes something off one line of an order. Draw it while it is open. */
export const LineDiscountSheet = sheetOnDemand(
  async () => (await import('./line-discount/LineDiscountForm')).LineDiscountForm,
);
