import { type ReportName, reportRows } from '@/core/navigation/reports';

/** Whether somebody sees daily figures, and detailed ones. */
export type ReportAccess = { canDaily: boolean; canDetailed: boolean };

/** The reports that somebody may open: those in `first` lead, the others follow as in the navigation. */
export const reportsFor = (
  { canDaily, canDetailed }: ReportAccess,
  first: readonly ReportName[],
) => {
  const place = (name: ReportName) => (first.includes(name) ? first.indexOf(name) : first.length);
  return reportRows
    .filter(({ right }) => (right === 'REPORTS_DAILY' ? canDaily : canDetailed))
    .sort((a, b) => place(a.name) - place(b.name));
};
