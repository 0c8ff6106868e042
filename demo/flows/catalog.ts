/*
 * Serves the products of a business and registers the routes of everything that belongs to them,
 * such as variants, combos and categories. addCollection provides the usual product routes from
 * the settings given here, while availability and pictures have routes of their own. All of them
 * answer through productView, which works out price, modifiers and availability from other tables
 * on every call instead of storing them on the product. The price and the availability depend on
 * the caller's branch.
 */
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { addCollection } from '../engine/collection';
import { newId } from '../engine/ids';
import { found } from '../engine/refusal';
import { searchText } from '../engine/searchText';
import type { Caller, Flow, Request } from '../engine/service';
import { type Product, plainProduct } from '../records/catalog';
import { put, type State } from '../state';
import { amount, nullableText } from './catalogBodies';
import { categories } from './categories';
import { combos } from './combos';
import { storePicture } from './media';
import { modifierGroups } from './modifierGroups';
import { assignmentsOf, productModifiers } from './productModifiers';
import { branchPriceOf, isOfferedAt, variantDefaults, variants, variantsOf } from './variants';

const productBody = z.strictObject({
  name: z.string().min(1),
  description: nullableText.optional(),
  productType: z.enum(['SIMPLE', 'VARIANTED', 'BUNDLE', 'SERVICE']).optional(),
  salesChannel: z.enum(['BOTH', 'POS', 'COMMERCE']).optional(),
  categoryId: nullableText.optional(),
  taxRateId: nullableText.optional(),
  isActive: z.boolean().optional(),
  ageRestriction: z.int().min(0).max(120).nullable().optional(),
  depositAmount: amount.nullable().optional(),
  requiresConfirmation: z.boolean().optional(),
});

/** The price at the branch; for a product with variants the lowest one. */
function defaultPriceOf(state: State, product: Product, branchId: string | null): string | null {
  // A VARIANTED product is priced by its active variants. Any other type takes its first variant
  // alone, active or not.
  const all = variantsOf(state, product.id);
  const active = all.filter((variant) => variant.isActive);
  const sold = product.productType === 'VARIANTED' ? active : all.slice(0, 1);
  // A price set for the branch wins over the variant's own. With variants at 2990 and 1990 and a
  // branch price of 3500 for the second, the lowest is "2990.00".
  const prices = sold.map(
    (variant) => branchPriceOf(state, variant.id, branchId)?.price ?? variant.price,
  );
  // Decimal.min needs at least one value, so a product with nothing to sell gets null instead of a
  // price.
  return prices.length ? Decimal.min(...prices).toFixed(2) : null;
}

/**
 * Two separate conditions: the branch has not marked the product as sold out, and the product is
 * offered there at all.
 */
const isSoldAt = (state: State, { id, soldOutAt }: Product, branchId: string): boolean =>
  !soldOutAt.includes(branchId) && isOfferedAt(state, id, branchId);

function productView(state: State, product: Product, { branchId }: Caller) {
  const { tenantId, deletedAt, soldOutAt, ...fields } = product;
  // The first variant speaks for the whole product in unit and measure. Without variants it is
  // sold by UNIT and has no measure.
  const [first] = variantsOf(state, product.id);
  // A caller without a branch sees the product as available, since there is no branch whose stock
  // marks could be looked up. The list of sold-out branches itself stays out of the answer.
  return {
    ...fields,
    defaultPrice: defaultPriceOf(state, product, branchId),
    hasModifiers: assignmentsOf(state, product.id).length > 0,
    sellBy: first?.sellBy ?? 'UNIT',
    measureUnit: first?.measureUnit ?? null,
    isAvailableAtBranch: !branchId || isSoldAt(state, product, branchId),
  };
}

/** What the business sells. */
export const catalog: Flow = (api, service) => {
  // A product of another business and a deleted one get the same answer as an id that does not
  // exist.
  const productNamed = (c: Request): Product => {
    const product = service.state.products.get(c.req.param('id') ?? '');
    const isOwn = product?.tenantId === c.get('caller').tenant.id;
    return found(isOwn && !product.deletedAt ? product : null, 'el producto');
  };

  api.patch('/products/:id/availability', async (c) => {
    const { available } = await readBody(c, z.strictObject({ available: z.boolean() }));
    const product = productNamed(c);
    const branchId = c.get('caller').branchId ?? '';
    // The branch is taken out first in both cases, so marking a product as sold out twice still
    // leaves one entry. Other branches keep their marks.
    product.soldOutAt = product.soldOutAt.filter((id) => id !== branchId);
    if (!available) product.soldOutAt.push(branchId);
    return c.json(productView(service.state, product, c.get('caller')));
  });

  api.post('/products/:id/image', async (c) => {
    need(c.get('caller'), 'CATALOG_CREATE_PRODUCT', 'CATALOG_EDIT_PRODUCT');
    const product = productNamed(c);
    // The permission and the product are checked before this line, so a refused request stores no
    // picture.
    product.imageUrl = await storePicture(service, c, 'products');
    return c.json(productView(service.state, product, c.get('caller')));
  });
  api.delete('/products/:id/image', (c) => {
    need(c.get('caller'), 'CATALOG_EDIT_PRODUCT');
    productNamed(c).imageUrl = null;
    return c.body(null, 204);
  });

  addCollection<Product>(api, service, {
    path: 'products',
    what: 'el producto',
    rows: (state) => state.products,
    body: productBody,
    defaults: plainProduct,
    view: (product, caller) => productView(service.state, product, caller),
    filters: ['isActive', 'categoryId', 'productType'],
    searchIn: ['name', 'description'],
    // Lets a search find a product by the SKU or barcode of one of its variants. The code has to
    // match in full; a part of it finds nothing here.
    isFoundBy: ({ id }, search) =>
      variantsOf(service.state, id).some(({ sku, barcode }) =>
        [sku, barcode].some((code) => code && searchText(code) === search),
      ),
    may: {
      create: 'CATALOG_CREATE_PRODUCT',
      change: 'CATALOG_EDIT_PRODUCT',
      remove: 'CATALOG_DELETE_PRODUCT',
    },
    notDeleted: 'PRODUCT_NOT_DELETED',
    // A new product that is not VARIANTED gets one variant when the setting asks for it, because
    // prices live on variants. It starts at "0.00", so defaultPriceOf answers "0.00" instead of
    // null until a price is set.
    saved: ({ id: productId, tenantId, productType }, _caller, isNew) => {
      if (!isNew || !service.settings.createsFirstVariant || productType === 'VARIANTED') return;
      const first = { id: newId(), tenantId, productId, name: 'Estándar', price: '0.00' };
      // The defaults are spread first so that the id, owner, name and price above replace them.
      put(service.state.variants, { ...variantDefaults(0), ...first });
    },
  });

  for (const part of [variants, combos, categories, modifierGroups, productModifiers]) {
    part(api, service);
  }
};
