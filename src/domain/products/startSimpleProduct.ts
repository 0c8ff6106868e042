import type { QueryClient } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { productKeys } from '@/core/cache/queryKeys';
import { isUnanswered } from '@/core/errors/httpStatus';
import { productPath } from './productPath';
import type { Product, ProductInput, ProductVariant } from './types';

type SellMode = Pick<ProductVariant, 'sellBy' | 'measureUnit'>;

type SimpleProduct = ProductInput & Partial<SellMode> & { price?: number };

/** A product that may exist or not: the answer was lost. */
type Unanswered = {
  fields: ProductInput;
  /** The products that were there before. */
  knownIds: ReadonlySet<string>;
};

/** The fields that a new product leaves out when they are empty. */
const EMPTY = {
  description: null,
  categoryId: null,
  taxRateId: null,
  ageRestriction: null,
  depositAmount: null,
};

/**
 * The creation of one product with its price, which may take several attempts: each goes on where the
 * last one failed, so that the product exists once however often somebody presses the button.
 */
export function startSimpleProduct() {
  let begun: Product | null = null;
  let unanswered: Unanswered | null = null;

  async function create(fields: ProductInput, client: QueryClient) {
    const knownIds = cachedProductIds(client);
    try {
      return await apiClient.post('products', { json: fields }).json<Product>();
    } catch (error) {
      unanswered = isUnanswered(error) ? { fields, knownIds } : null;
      throw error;
    }
  }

  return async (
    { price = 0, sellBy = 'UNIT', measureUnit = null, ...fields }: SimpleProduct,
    client: QueryClient,
  ): Promise<Product> => {
    begun ??= unanswered && (await findUnanswered(unanswered));
    // The attempt before may have saved another price.
    const savesAll = begun !== null;
    const product = begun ? await change(begun.id, fields) : await create(fields, client);
    begun = product;
    const mode = {
      ...((price > 0 || savesAll) && { price }),
      ...((sellBy !== 'UNIT' || savesAll) && { sellBy, measureUnit }),
    };
    if (Object.keys(mode).length > 0) await saveFirstVariant(product.id, mode);
    begun = null;
    unanswered = null;
    return product;
  };
}

const change = (id: string, fields: ProductInput) =>
  apiClient.patch(productPath(id), { json: { ...EMPTY, ...fields } }).json<Product>();

/** A plain product has its price on its first variant, which not every server creates with it. */
async function saveFirstVariant(productId: string, mode: Partial<SellMode> & { price?: number }) {
  const path = productPath(productId, 'variants');
  const { items } = await apiClient
    .get(path, { searchParams: { limit: 100 } })
    .json<PagedList<ProductVariant>>();
  const [first] = items;
  if (first) await apiClient.patch(`${path}/${encodeURIComponent(first.id)}`, { json: mode });
  else await apiClient.post(path, { json: { name: 'Estándar', price: 0, ...mode } });
}

async function findUnanswered({ fields, knownIds }: Unanswered): Promise<Product | null> {
  const { items } = await apiClient
    .get('products', { searchParams: { search: fields.name, limit: 100 } })
    .json<PagedList<Product>>();
  const isIt = ({ id, name, productType, categoryId }: Product) =>
    !knownIds.has(id) &&
    name === fields.name &&
    productType === (fields.productType ?? 'SIMPLE') &&
    categoryId === (fields.categoryId ?? null);
  return items.find(isIt) ?? null;
}

const cachedProductIds = (client: QueryClient): ReadonlySet<string> =>
  new Set(
    client
      .getQueriesData<{ items: Product[] }>({ queryKey: productKeys.lists() })
      .flatMap(([, list]) => list?.items ?? [])
      .map(({ id }) => id),
  );
