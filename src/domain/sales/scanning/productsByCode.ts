import { apiClient } from '@/core/api/apiClient';
import { withinLimit } from '@/core/api/timeLimit';
import type { PagedList } from '@/core/cache/pagedList';
import { queryClient } from '@/core/cache/queryClient';
import { scannedCodeKeys } from '@/core/cache/queryKeys';
import { mayPassLater } from '@/core/errors/failedWrite';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { allProductsQuery } from '@/domain/catalog/products/productQueries';
import type { Product } from '@/domain/catalog/products/types';
import { isOnline } from '../offline-queue/sending/offlineQueue';
import { parseScaleBarcode } from './scannedCodes';

/** More than these are as good as several: the cashier chooses among them or types more. */
const MAX_MATCHES = 5;
/** Whoever scans a basket doesn't wait longer for what the device knows. */
const PATIENCE_MS = 1000;

/**
 * What is sold under the code. Without an answer in time, what it stood for when it was last scanned here. The number
 * on a scale's label counts only where no product has the whole label: shops print codes of their own that look alike.
 */
export async function productsByCode(code: string): Promise<Product[]> {
  const plu = parseScaleBarcode(code)?.plu;
  const texts = plu ? [code, plu] : [code];
  const known = firstFound(texts.map((text) => asOnSaleNow(queryClient.getQueryData(keyOf(text)))));
  const search = Promise.all(texts.map(searchAndKeep)).then(firstFound);
  if (known.length === 0) return search;
  try {
    return await withinLimit(search, { milliseconds: isOnline() ? PATIENCE_MS : 0 });
  } catch (error) {
    if (mayPassLater(error)) return known;
    throw error;
  }
}

const firstFound = (findings: Product[][]) => findings.find(({ length }) => length > 0) ?? [];

const keyOf = (text: string) =>
  scannedCodeKeys.detail(useCurrentUserStore.getState().activeBranchId, text);

async function searchAndKeep(text: string) {
  const key = keyOf(text);
  const products = await searchProducts(text);
  // Every label of a scale is another text, and the device has little room.
  if (products.length > 0 || queryClient.getQueryData(key)) {
    queryClient.setQueryData(key, products);
  }
  return products;
}

async function searchProducts(search: string) {
  const searchParams = { search, isActive: 'true', limit: String(MAX_MATCHES) };
  const { items } = await apiClient.get('products', { searchParams }).json<PagedList<Product>>();
  return items;
}

/** With the prices of the terminal's own list, which hears of changes. */
function asOnSaleNow(products: Product[] = []) {
  const onSale = queryClient.getQueryData(allProductsQuery({ isActive: true }).queryKey);
  return products.flatMap((product) => {
    const current = onSale?.items.find(({ id }) => id === product.id);
    // A long list doesn't have them all.
    return current ?? (onSale?.truncated ? product : []);
  });
}
