import { type ReportGroup, type ReportName, reportRows } from '@/core/navigation/reports';

/** Whether somebody sees daily figures, and detailed ones. */
export type ReportAccess = { canDaily: boolean; canDetailed: boolean };

const GROUPS: readonly ReportGroup[] = ['analysis', 'control', 'closing'];

/** The reports that somebody may open. Within its group, those in `first` lead; the others follow as in the navigation. */
export const reportsFor = (
  { canDaily, canDetailed }: ReportAccess,
  first: readonly ReportName[],
) => {
  const place = (name: ReportName) => (first.includes(name) ? first.indexOf(name) : first.length);
  return GROUPS.flatMap((group) =>
    reportRows
      .filter((row) => row.group === group)
      .filter(({ right }) => (right === 'REPORTS_DAILY' ? canDaily : canDetailed))
      .sort((a, b) => place(a.name) - place(b.name)),
  );
};
