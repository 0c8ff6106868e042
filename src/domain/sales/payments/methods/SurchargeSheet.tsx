import { sheetOnDemand } from '@/ui';

/** What customers of one branch pay extra for using a payment method. */
export const SurchargeSheet = sheetOnDemand(
  async () => (await import('./SurchargeForm')).SurchargeForm,
);
