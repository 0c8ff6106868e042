import { sheetOnDemand } from '@/ui';

/** Shows the page to print and stick on a table or a counter. Draw it while it is open. */
export const QrPosterSheet = sheetOnDemand(
  async () => (await import('./poster/QrPoster')).QrPoster,
);
