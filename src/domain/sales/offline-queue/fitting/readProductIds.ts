import type { PagedList } from '@/core/cache/pagedList';
import { collectPages } from '@/core/cache/pages';
import type { SendRequest } from '../../requests/serverRecords';

/** Of all products that nobody has deleted. */
export async function readProductIds(request: SendRequest): Promise<ReadonlySet<string>> {
  const { items } = await collectPages(
    (page) =>
      request(`products?limit=100&page=${page}`, 'GET') as Promise<PagedList<{ id: string }>>,
  );
  return new Set(items.map(({ id }) => id));
}
