import { sheetOnDemand } from '@/ui';

/** Draw it while it is open. */
export const ReservationFormSheet = sheetOnDemand(
  async () => (await import('./form/ReservationForm')).ReservationForm,
);
