import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { branchStockPath } from './branchStockQueries';
import type { BranchStockRow } from './types';

const PAGE_SIZE = 100;
const PAGES_AT_ONCE = 5;

/** The page on which each row was last: a shop counts thousands of variants, and the server finds none by name. */
const lastPages = new Map<string, number>();

/** What a branch has of a variant at this moment; missing where it never had any. */
export async function findBranchStock(
  branchId: string,
  variantId: string,
): Promise<BranchStockRow | undefined> {
  const key = `${branchId} ${variantId}`;
  async function lookOn(page: number) {
    const { items, meta } = await apiClient
      .get(branchStockPath(branchId), { searchParams: { page, limit: PAGE_SIZE } })
      .json<PagedList<BranchStockRow>>();
    const row = items.find((one) => one.variantId === variantId);
    if (row) lastPages.set(key, page);
    return { row, pageCount: Math.ceil(meta.total / PAGE_SIZE) };
  }

  const likely = lastPages.get(key) ?? 1;
  const { row, pageCount } = await lookOn(likely);
  if (row) return row;
  const others = Array.from({ length: pageCount }, (_, index) => index + 1).filter(
    (page) => page !== likely,
  );
  while (others.length > 0) {
    const looks = await Promise.all(others.splice(0, PAGES_AT_ONCE).map(lookOn));
    const found = looks.find((look) => look.row);
    if (found) return found.row;
  }
  return undefined;
}
