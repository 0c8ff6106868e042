import { sheetOnDemand } from '@/ui';

/** Gives back money of a paid order. Draw it while it is open. */
export const RefundSheet = sheetOnDemand(
  async () => (await import('./refund/RefundForm')).RefundForm,
);
