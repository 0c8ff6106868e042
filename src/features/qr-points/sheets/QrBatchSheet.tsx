import { sheetOnDemand } from '@/ui';

/** Prints the codes of many points, several on a page. Draw it while it is open. */
export const QrBatchSheet = sheetOnDemand(async () => (await import('./QrBatch')).QrBatch);
