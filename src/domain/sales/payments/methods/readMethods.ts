import type { PagedList } from '@/core/cache/pagedList';
import { nextPage } from '@/core/cache/pages';
import type { PosPaymentMethod } from '../types';

type Answer = Partial<PagedList<PosPaymentMethod>>;

/** The server answers them all, or says that there are more: whoever takes every kind of voucher has dozens. */
export async function readMethods(readPage: (page?: number) => Promise<Answer>) {
  const methods: PosPaymentMethod[] = [];
  let page: number | undefined;
  do {
    const { items, meta }: Answer = await readPage(page);
    if (!items) return undefined;
    // Releases that know of no pages answer the first one for ever, while somebody waits to pay.
    if (page && meta?.page !== page) break;
    methods.push(...items);
    page = meta && nextPage({ items, meta });
  } while (page);
  return methods;
}
