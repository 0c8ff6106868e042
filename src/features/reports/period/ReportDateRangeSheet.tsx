import { sheetOnDemand } from '@/ui';

/** Picks a first and a last day. Mount it for as long as it is open. */
export const ReportDateRangeSheet = sheetOnDemand(
  async () => (await import('./ReportDateRange')).ReportDateRange,
);
