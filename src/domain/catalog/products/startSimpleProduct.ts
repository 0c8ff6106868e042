import { apiClient } from '@/core/api/apiClient';
import { fetchAllPages } from '@/core/cache/pagedList';
import { hasPermission } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { holdsFields } from '@/core/writes/holdsFields';
import { sendOnce } from '@/core/writes/sendOnce';
import { hasUnheard } from '@/core/writes/unanswered';
import { productPath } from './productPath';
import { saveFirstVariant } from './saveFirstVariant';
import { typeHasDirectPrice } from './sellModes';
import type { Product, ProductInput, ProductVariant } from './types';

type SellMode = Pick<ProductVariant, 'sellBy' | 'measureUnit'>;

type SimpleProduct = ProductInput & Partial<SellMode> & { price?: number };

type Attempt = {
  fields: ProductInput;
  /** The products of the same name that were there before. */
  olderIds: ReadonlySet<string>;
};

/** The fields that a new product leaves out when they are empty: all that may be null. */
const EMPTY: {
  [Field in keyof ProductInput as null extends ProductInput[Field] ? Field : never]-?: null;
} = {
  description: null,
  categoryId: null,
  taxRateId: null,
  ageRestriction: null,
  depositAmount: null,
};

/** Those without their price, by target: people leave the form over a failure, and type the same again. */
const unfinished = new Map<string, Product['id']>();

/**
 * The creation of one product with its price, which may take several attempts: each goes on where the
 * last one failed, so that the product exists once however often somebody presses the button.
 *
 * Browsers and phones may still double it: they send a request again by themselves when the line broke
 * before the answer. A colleague may have entered the same product just then, so that nothing is deleted
 * here: `onTwin` hears of it.
 *
 * A product is on sale only once it has its price: whoever gives up after a failure leaves nothing behind
 * that sells at $0. Only people who may change products can put one on sale later, so that those of others
 * are on sale from the start.
 */
export function startSimpleProduct(onTwin: (product: Product) => void) {
  let target = '';
  let begun: Product | null = null;
  let attempt: Attempt | null = null;

  function create(fields: ProductInput) {
    // Whoever leaves the form and comes back types the same name; in one form, another name is a correction.
    if (!hasUnheard(target)) target = targetOf(fields);
    return sendOnce({
      target,
      attempt: target,
      doneText: `“${fields.name}” está en el catálogo, sin terminar: puede faltarle el precio o la carta. Terminalo en su formulario o desde su detalle.`,
      isUnique: true,
      async look() {
        const older = await productsNamed(fields.name);
        attempt = { fields, olderIds: new Set(older.map(({ id }) => id)) };
        return attempt;
      },
      find: async (sent) => (await productsSince(sent))[0] ?? null,
      send: (patience) => apiClient.post('products', { json: fields, ...patience }).json<Product>(),
      goOn: (product) => bringTo(product, fields),
    });
  }

  return async ({
    price = 0,
    sellBy = 'UNIT',
    measureUnit = null,
    ...fields
  }: SimpleProduct): Promise<Product> => {
    begun ??= await leftUnfinished(fields);
    // The attempt before may have saved another price. Other types have none of their own.
    const savesAll = begun !== null && typeHasDirectPrice(fields.productType ?? 'SIMPLE');
    const waits = price > 0 && fields.isActive !== false && mayChangeProducts();
    const first = waits ? { ...fields, isActive: false } : fields;
    begun = begun ? await bringTo(begun, first) : await create(first);
    let product = begun;
    unfinished.set(targetOf(fields), product.id);
    const twins = attempt ? productsSince(attempt).catch(() => []) : [];
    const mode = {
      ...((price > 0 || savesAll) && { price }),
      ...((sellBy !== 'UNIT' || savesAll) && { sellBy, measureUnit }),
    };
    if (Object.keys(mode).length > 0) await saveFirstVariant(product.id, mode);
    if (waits) product = await putOnSale(product.id);
    if ((await twins).some(({ id }) => id !== product.id)) onTwin(product);
    begun = null;
    unfinished.delete(targetOf(fields));
    return product;
  };
}

const targetOf = ({ name }: ProductInput) =>
  `product ${useCurrentUserStore.getState().user?.tenantId} ${name}`;

async function leftUnfinished(fields: ProductInput): Promise<Product | null> {
  const left = unfinished.get(targetOf(fields));
  if (!left) return null;
  const products = await productsNamed(fields.name);
  return products.find((product) => product.id === left && isOfKind(product, fields)) ?? null;
}

function mayChangeProducts() {
  const { permissions, activeBranchId } = useCurrentUserStore.getState();
  return hasPermission(permissions, 'CATALOG_EDIT_PRODUCT', activeBranchId);
}

async function bringTo(product: Product, input: ProductInput): Promise<Product> {
  const fields = { ...EMPTY, ...input };
  if (holdsFields(product, fields)) return product;
  return apiClient.patch(productPath(product.id), { json: fields }).json<Product>();
}

const putOnSale = (id: string) =>
  apiClient.patch(productPath(id), { json: { isActive: true } }).json<Product>();

/** What an attempt has left behind. It has no price yet, unlike what a colleague has finished meanwhile. */
async function productsSince({ fields, olderIds }: Attempt) {
  const products = await productsNamed(fields.name);
  return products.filter(
    (product) =>
      !olderIds.has(product.id) && !Number(product.defaultPrice) && isOfKind(product, fields),
  );
}

const isOfKind = (product: Product, { productType = 'SIMPLE', categoryId = null }: ProductInput) =>
  product.productType === productType && (product.categoryId ?? null) === categoryId;

async function productsNamed(name: string) {
  const { items } = await fetchAllPages<Product>('products', { search: name });
  return items.filter((product) => product.name === name);
}
