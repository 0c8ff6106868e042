import type { PagedList } from '@/core/cache/pagedList';
import type { PrintJob } from './PrintJob';

/** New jobs stand at one of the queue's ends. */
export async function newestJobs(list: (page: number) => Promise<PagedList<PrintJob>>) {
  const { items, meta } = await list(1);
  const pageCount = Math.ceil(meta.total / meta.limit);
  const last = pageCount > 1 ? (await list(pageCount)).items : [];
  return [...items, ...last];
}
