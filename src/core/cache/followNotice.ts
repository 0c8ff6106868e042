import { type QueryKey, QueryObserver, type QueryObserverOptions } from '@tanstack/react-query';
import { isNoticeShown } from '@/core/notices/addToast';
import { queryClient } from './queryClient';

/** Reads again what a lasting notice tells of, whichever device changes it, as long as the notice is there. */
export function followNotice<Data, Key extends QueryKey>(
  notice: string,
  query: QueryObserverOptions<Data, Error, Data, Data, Key>,
  onRead: (data: Data) => void,
) {
  const stop = new QueryObserver(queryClient, query).subscribe(({ data }) => {
    if (data !== undefined && isNoticeShown(notice)) onRead(data);
    if (!isNoticeShown(notice)) stop();
  });
}
