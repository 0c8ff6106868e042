import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { isUnanswered } from '@/core/errors/httpStatus';
import { productPath } from './productPath';
import { saveFirstVariant } from './saveFirstVariant';
import { typeHasDirectPrice } from './sellModes';
import type { Product, ProductInput, ProductVariant } from './types';

type SellMode = Pick<ProductVariant, 'sellBy' | 'measureUnit'>;

type SimpleProduct = ProductInput & Partial<SellMode> & { price?: number };

/** An attempt to create a product, which may have succeeded without an answer, or twice. */
type Attempt = {
  fields: ProductInput;
  /** The products of the same name that were there before. */
  olderIds: ReadonlySet<string>;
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
  let unsettled: Attempt | null = null;

  /** Nothing is created before it is known what became of the last attempt. */
  async function settle() {
    if (unsettled) begun = await keepOne(unsettled, begun);
    unsettled = null;
    return begun;
  }

  async function create(fields: ProductInput) {
    const older = await productsNamed(fields.name);
    unsettled = { fields, olderIds: new Set(older.map(({ id }) => id)) };
    try {
      begun = await apiClient.post('products', { json: fields }).json<Product>();
    } catch (error) {
      if (!isUnanswered(error)) unsettled = null;
      throw error;
    }
    await settle();
    return begun;
  }

  return async ({
    price = 0,
    sellBy = 'UNIT',
    measureUnit = null,
    ...fields
  }: SimpleProduct): Promise<Product> => {
    const resumed = await settle();
    const product = resumed ? await change(resumed.id, fields) : await create(fields);
    // The attempt before may have saved another price. Other types have none of their own.
    const savesAll = resumed !== null && typeHasDirectPrice(fields.productType ?? 'SIMPLE');
    const mode = {
      ...((price > 0 || savesAll) && { price }),
      ...((sellBy !== 'UNIT' || savesAll) && { sellBy, measureUnit }),
    };
    if (Object.keys(mode).length > 0) await saveFirstVariant(product.id, mode);
    begun = null;
    return product;
  };
}

const change = (id: string, fields: ProductInput) =>
  apiClient.patch(productPath(id), { json: { ...EMPTY, ...fields } }).json<Product>();

/**
 * What became of an attempt. Browsers and phones send a request again by themselves when the line broke
 * before the answer, and the service then creates the product twice.
 */
async function keepOne({ fields, olderIds }: Attempt, answered: Product | null) {
  const isNew = ({ id, productType, categoryId }: Product) =>
    !olderIds.has(id) &&
    productType === (fields.productType ?? 'SIMPLE') &&
    categoryId === (fields.categoryId ?? null);
  const created = (await productsNamed(fields.name)).filter(isNew);
  const kept = answered ?? created[0] ?? null;
  const twins = created.filter(({ id }) => id !== kept?.id);
  // Somebody who may not delete is left with both, which is no reason to create a third one.
  await Promise.allSettled(twins.map(({ id }) => apiClient.delete(productPath(id))));
  return kept;
}

async function productsNamed(name: string): Promise<Product[]> {
  const { items } = await apiClient
    .get('products', { searchParams: { search: name, limit: 100 } })
    .json<PagedList<Product>>();
  return items.filter((product) => product.name === name);
}
