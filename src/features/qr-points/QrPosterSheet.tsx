import { sheetOnDemand } from '@/ui';
import { withQrCode } from '@/ui/share/QrCode';

/** Shows the page to print and stick on a table or a counter. Draw it while it is open. */
export const QrPosterSheet = sheetOnDemand(
  async () => (await withQrCode(import('./poster/QrPoster'))).QrPoster,
);
