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
  const known = knownByCode(code);
  const search = searchByCode(code);
  if (known.length === 0) return search;
  try {
    return await withinLimit(search, { milliseconds: isOnline() ? PATIENCE_MS : 0 });
  } catch (error) {
    if (mayPassLater(error)) return known;
    throw error;
  }
}

/** What the device alone can tell. */
export function knownByCode(code: string): Product[] {
  const own = asOnSaleNow(lastFound(code));
  const plu = parseScaleBarcode(code)?.plu;
  return own.length === 0 && plu ? asOnSaleNow(lastFound(plu)) : own;
}

async function searchByCode(code: string): Promise<Product[]> {
  const plu = parseScaleBarcode(code)?.plu;
  // Whoever has a piece of cheese in their hand doesn't wait for one answer after the other.
  const ofScale = plu && !lastFound(code)?.length ? searchProducts(plu) : null;
  // It matters only where no product has the whole label.
  ofScale?.catch(() => undefined);
  const own = await searchProducts(code);
  keepFound(code, own);
  if (own.length > 0 || !plu) return own;
  const weighed = await (ofScale ?? searchProducts(plu));
  keepFound(plu, weighed);
  return weighed;
}

const keyOf = (text: string) =>
  scannedCodeKeys.detail(useCurrentUserStore.getState().activeBranchId, text);

const lastFound = (text: string) => queryClient.getQueryData<Product[]>(keyOf(text));

function keepFound(text: string, products: Product[]) {
  // Every label of a scale is another text, and the device has little room.
  if (products.length > 0 || lastFound(text)) queryClient.setQueryData(keyOf(text), products);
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
