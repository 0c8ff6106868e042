import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { otherPageSize } from '@/core/cache/readUntilWhole';
import { branchStockPath } from './branchStockQueries';
import type { BranchStockRow } from './types';

const PAGE_SIZE = 100;
/** A row that changes pages between two requests may be in none. */
const READINGS = 2;
const PAGES_AT_ONCE = 5;

type Place = { page: number; limit: number };

/** The page on which each row was last: a shop counts thousands of variants, and the server finds none by name. */
const lastPlaces = new Map<string, Place>();

/** What a branch has of a variant at this moment; missing where it never had any. */
export async function findBranchStock(
  branchId: string,
  variantId: string,
): Promise<BranchStockRow | undefined> {
  const key = `${branchId} ${variantId}`;
  async function lookAt(place: Place) {
    const { items, meta } = await apiClient
      .get(branchStockPath(branchId), { searchParams: place })
      .json<PagedList<BranchStockRow>>();
    const row = items.find((one) => one.variantId === variantId);
    if (row) lastPlaces.set(key, place);
    return { row, size: meta.limit, pageCount: Math.ceil(meta.total / meta.limit) };
  }

  const likely = lastPlaces.get(key);
  const known = likely && (await lookAt(likely)).row;
  if (known) return known;
  let limit = PAGE_SIZE;
  for (let reading = 1; reading <= READINGS; reading += 1) {
    const { row, size, pageCount } = await lookAt({ page: 1, limit });
    if (row) return row;
    const others = Array.from({ length: pageCount - 1 }, (_, index) => ({
      page: index + 2,
      limit,
    }));
    while (others.length > 0) {
      const looks = await Promise.all(others.splice(0, PAGES_AT_ONCE).map(lookAt));
      const found = looks.find((look) => look.row);
      if (found) return found.row;
    }
    // On a single page nothing is lost.
    if (pageCount <= 1) return undefined;
    limit = otherPageSize(size);
  }
  return undefined;
}
