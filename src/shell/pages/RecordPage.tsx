import type { ReactNode } from 'react';
import { DetailSkeleton, StateView } from '@/ui';
import type { PageHeaderProps } from './PageHeader';
import { PlainPage } from './PlainPage';
import { type PageQuery, pageState, usePull, useReadAtReturn } from './pageQuery';

type RecordPageProps<Data> = PageHeaderProps & {
  query: PageQuery & { data: Data | undefined };
  errorLabel: string;
  /** Such as `FormFooter`. */
  footer?: ReactNode;
  /** As for `PlainPage`. */
  isForm?: boolean;
  hasWork?: boolean;
  /** In the place of what is read: `FormSkeleton` for a form. */
  skeleton?: ReactNode;
  /** Below the record, also when that can't be read. */
  below?: ReactNode;
  /** The sections of what was read, and sheets. */
  children: (data: Data) => ReactNode;
};

/** A page that shows one record, or the form on it. */
export function RecordPage<Data>({
  query,
  errorLabel,
  skeleton = <DetailSkeleton />,
  footer,
  isForm,
  hasWork,
  below,
  children,
  ...header
}: RecordPageProps<Data>) {
  const pulling = usePull(query);
  useReadAtReturn(query);
  const { data } = query;
  if (data !== undefined) {
    return (
      <PlainPage {...header} footer={footer} isForm={isForm} hasWork={hasWork} pulling={pulling}>
        {children(data)}
        {below}
      </PlainPage>
    );
  }
  return (
    <PlainPage {...header}>
      {pageState(query) === 'loading' ? (
        skeleton
      ) : (
        <>
          <StateView error errorLabel={errorLabel} onRetry={() => void query.refetch()} />
          {below}
        </>
      )}
    </PlainPage>
  );
}
