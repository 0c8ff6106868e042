import { sheetOnDemand } from '@/ui';
import { withQrCode } from '@/ui/share/QrCode';

/** Prints the codes of many points, several on a page. Draw it while it is open. */
export const QrBatchSheet = sheetOnDemand(
  async () => (await withQrCode(import('./QrBatch'))).QrBatch,
);
