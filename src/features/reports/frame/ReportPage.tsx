import type { ReactNode } from 'react';
import { PlainPage } from '@/shell/pages/PlainPage';
import type { ReportExportData } from '../pdf/reportHtml';
import { ReportToolbar } from '../period/ReportToolbar';
import type { ReportRange } from '../period/useReportRange';
import { ReportAnswer, type ReportAnswerProps } from './ReportAnswer';
import { usePulledReport } from './usePulledReport';

type ReportPageProps<Report> = Omit<ReportAnswerProps<Report>, 'errorLabel'> & {
  title: string;
  description: string;
  range: ReportRange;
  showCompare?: boolean;
  /** Further choices, below the period. */
  choices?: ReactNode;
  /** Words the answer for the PDF. */
  toExport: (report: Report) => ReportExportData;
};

/** One report of the service over a period that people choose. */
export function ReportPage<Report>({
  title,
  description,
  range,
  showCompare,
  choices,
  toExport,
  ...answer
}: ReportPageProps<Report>) {
  const { data, isError, isPlaceholderData } = answer.query;
  // Nobody sends on the figures of another period, or such as may be wrong by now.
  const isCurrent = data !== undefined && !isError && !isPlaceholderData;
  return (
    <PlainPage title={title} description={description} pulling={usePulledReport(answer.query)}>
      <ReportToolbar
        range={range}
        showCompare={showCompare}
        exportData={isCurrent ? toExport(data) : null}
      >
        {choices}
      </ReportToolbar>
      <ReportAnswer {...answer} />
    </PlainPage>
  );
}
