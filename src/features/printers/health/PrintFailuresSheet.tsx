import { sheetOnDemand } from '@/ui';

/** People say what became of the documents that nobody saw come out. */
export const PrintFailuresSheet = sheetOnDemand(
  async () => (await import('./PrintFailures')).PrintFailures,
);
