import { apiClient } from '@/core/api/apiClient';
import { withinLimit } from '@/core/api/timeLimit';
import type { PagedList } from '@/core/cache/pagedList';
import { queryClient } from '@/core/cache/queryClient';
import { scannedCodeKeys } from '@/core/cache/queryKeys';
import { mayPassLater } from '@/core/errors/failedWrite';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { allProductsQuery } from '@/domain/catalog/products/productQueries';
import type { Product } from '@/domain/catalog/products/types';
import { isOnline } from '../offline-queue/offlineQueue';

/** More than these are as good as several: the cashier chooses among them or types more. */
const MAX_MATCHES = 5;
/** Whoever scans a basket doesn't wait longer for what the device knows. */
const PATIENCE_MS = 1000;

/** What is sold under the code. Without an answer in time, what it stood for when it was last scanned here. */
export async function productsByCode(code: string): Promise<Product[]> {
  const key = scannedCodeKeys.detail(useCurrentUserStore.getState().activeBranchId, code);
  const known = asOnSaleNow(queryClient.getQueryData<Product[]>(key));
  const search = searchProducts(code).then((products) => {
    queryClient.setQueryData(key, products);
    return products;
  });
  if (!known?.length) return search;
  try {
    return await withinLimit(search, { milliseconds: isOnline() ? PATIENCE_MS : 0 });
  } catch (error) {
    if (mayPassLater(error)) return known;
    throw error;
  }
}

async function searchProducts(search: string) {
  const searchParams = { search, isActive: 'true', limit: String(MAX_MATCHES) };
  const { items } = await apiClient.get('products', { searchParams }).json<PagedList<Product>>();
  return items;
}

/** With the prices of the terminal's own list, which hears of changes. */
function asOnSaleNow(products: Product[] | undefined) {
  const onSale = queryClient.getQueryData(allProductsQuery({ isActive: true }).queryKey);
  return products?.flatMap((product) => {
    const current = onSale?.items.find(({ id }) => id === product.id);
    // A long list doesn't have them all.
    return current ?? (onSale?.truncated ? product : []);
  });
}
