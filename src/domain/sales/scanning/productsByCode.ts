import { withinLimit } from '@/core/api/timeLimit';
import { queryClient } from '@/core/cache/queryClient';
import { scannedCodeKeys } from '@/core/cache/queryKeys';
import { mayPassLater } from '@/core/errors/failedWrite';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { findProducts } from '@/domain/catalog/products/findProducts';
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

/** The terminal's own list has the rest, with its prices: a shop scans thousands, and the device has little room. */
type Found = Pick<Product, 'id'>;

const lastFound = (text: string) => queryClient.getQueryData<Found[]>(keyOf(text));

function keepFound(text: string, products: readonly Product[]) {
  // Every label of a scale is another text.
  if (products.length === 0 && !lastFound(text)) return;
  queryClient.setQueryData<Found[]>(
    keyOf(text),
    products.map(({ id }) => ({ id })),
  );
}

/** The cart asks the terminal's own list whether they are on sale. */
const searchProducts = (search: string) =>
  findProducts({ search, limit: MAX_MATCHES, isActive: true });

function asOnSaleNow(found: readonly Found[] = []) {
  const { items = [] } =
    queryClient.getQueryData(allProductsQuery({ isActive: true }).queryKey) ?? {};
  return found.flatMap(({ id }) => items.find((product) => product.id === id) ?? []);
}
