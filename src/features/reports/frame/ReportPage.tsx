import type { ReactNode } from 'react';
import { PlainPage } from '@/shell/pages/PlainPage';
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
};

/** One report of the service over a period that people choose. */
export function ReportPage<Report>({
  title,
  description,
  range,
  showCompare,
  choices,
  ...answer
}: ReportPageProps<Report>) {
  return (
    <PlainPage title={title} description={description} pulling={usePulledReport(answer.query)}>
      <ReportToolbar range={range} showCompare={showCompare}>
        {choices}
      </ReportToolbar>
      <ReportAnswer {...answer} />
    </PlainPage>
  );
}
