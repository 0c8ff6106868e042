import type { UseQueryResult } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { StateView } from '@/ui';
import type { Icon } from '@/ui/icon';
import { ReportBody } from './ReportBody';

export type ReportAnswerProps<Report> = {
  query: UseQueryResult<Report>;
  errorLabel?: string;
  isEmpty: (report: Report) => boolean;
  emptyLabel: string;
  emptyIcon?: Icon;
  /** As many as come closest to the height of an answer, where something to press stands below it. */
  skeletonRows?: number;
  /** Draws one answer: tiles, charts and groups. */
  children: (report: Report) => ReactNode;
};

/** What the service answered. The figures stay until those of another period are there. */
export function ReportAnswer<Report>({
  query,
  errorLabel,
  isEmpty,
  emptyLabel,
  emptyIcon,
  skeletonRows,
  children,
}: ReportAnswerProps<Report>) {
  const { data, isPending, isError, isFetching, refetch } = query;
  return (
    <StateView
      skeletonRows={skeletonRows}
      loading={isPending || (isError && isFetching)}
      // Figures that could not be read again may be wrong by now.
      error={isError}
      errorLabel={errorLabel}
      onRetry={() => void refetch()}
      empty={data === undefined || isEmpty(data)}
      emptyLabel={emptyLabel}
      emptyIcon={emptyIcon}
    >
      {data === undefined ? null : (
        <ReportBody isOutdated={isFetching}>{children(data)}</ReportBody>
      )}
    </StateView>
  );
}
