import { z } from 'zod';
import { readBody } from '../engine/body';
import { addCollection } from '../engine/collection';
import { pageOf } from '../engine/pages';
import { found } from '../engine/refusal';
import type { Caller, Flow, Request } from '../engine/service';
import type { Category, ModifierGroup, ModifierOption, Product } from '../records/catalog';
import { rowsOf, type State } from '../state';

const nullableText = z.string().nullable();
const productBody = z.strictObject({
  name: z.string().min(1),
  description: nullableText.optional(),
  productType: z.enum(['SIMPLE', 'VARIANTED', 'BUNDLE', 'SERVICE']).optional(),
  salesChannel: z.enum(['BOTH', 'POS', 'COMMERCE']).optional(),
  categoryId: nullableText.optional(),
  taxRateId: nullableText.optional(),
  isActive: z.boolean().optional(),
  ageRestriction: z.int().min(0).max(120).nullable().optional(),
  depositAmount: z.union([z.number(), z.string()]).transform(String).nullable().optional(),
  requiresConfirmation: z.boolean().optional(),
});
const categoryBody = z.strictObject({
  name: z.string().min(1),
  description: nullableText.optional(),
  parentId: nullableText.optional(),
  color: nullableText.optional(),
  iconUrl: nullableText.optional(),
  ticketPriority: z.int().optional(),
  printStation: nullableText.optional(),
  isActive: z.boolean().optional(),
  sortOrder: z.int().optional(),
});

export const variantsOf = (state: State, productId: string) =>
  [...state.variants.values()]
    .filter((variant) => variant.productId === productId)
    .sort((a, b) => a.sortOrder - b.sortOrder);

export const assignmentsOf = (state: State, productId: string) =>
  [...state.modifierAssignments.values()]
    .filter((assignment) => assignment.productId === productId)
    .sort((a, b) => a.sortOrder - b.sortOrder);

function productView(state: State, product: Product, { branchId }: Caller) {
  const { tenantId, deletedAt, soldOutAt, ...fields } = product;
  const [first] = variantsOf(state, product.id);
  return {
    ...fields,
    defaultPrice: first?.price ?? null,
    hasModifiers: assignmentsOf(state, product.id).length > 0,
    sellBy: first?.sellBy ?? 'UNIT',
    measureUnit: first?.measureUnit ?? null,
    isAvailableAtBranch: !branchId || !soldOutAt.includes(branchId),
  };
}

const bundleOption = ({ isActive, ...option }: ModifierOption) => option;

function modifierBundle(state: State, productId: string) {
  const groups = assignmentsOf(state, productId).flatMap((assignment) => {
    const group = state.modifierGroups.get(assignment.modifierGroupId);
    if (!group?.isActive) return [];
    const { id, tenantId, productId: product, sortOrder, ...rules } = assignment;
    const options = group.options.filter((option) => option.isActive).map(bundleOption);
    return [{ pmgId: id, name: group.name, ...rules, options }];
  });
  const pools = [...state.creditPools.values()]
    .filter((pool) => pool.productId === productId)
    .map(({ id, name, credits }) => ({ id, name, credits }));
  return {
    groups,
    overrideGroups: [],
    modeRules: [],
    variantRules: [],
    pools,
    poolVariantRules: [],
  };
}

/** The menu as the terminal reads it. */
export const catalog: Flow = (api, service) => {
  const productNamed = (c: Request): Product => {
    const product = service.state.products.get(c.req.param('id') ?? '');
    return found(product?.tenantId === c.get('caller').tenant.id ? product : null, 'el producto');
  };

  api.get('/products/:id/variants', (c) =>
    c.json(
      pageOf(
        c,
        variantsOf(service.state, productNamed(c).id).map(({ tenantId, ...variant }) => variant),
      ),
    ),
  );
  api.get('/products/:id/modifier-bundle', (c) =>
    c.json(modifierBundle(service.state, productNamed(c).id)),
  );
  api.patch('/products/:id/availability', async (c) => {
    const { available } = await readBody(c, z.strictObject({ available: z.boolean() }));
    const product = productNamed(c);
    const branchId = c.get('caller').branchId ?? '';
    product.soldOutAt = product.soldOutAt.filter((id) => id !== branchId);
    if (!available) product.soldOutAt.push(branchId);
    return c.json(productView(service.state, product, c.get('caller')));
  });

  addCollection<Product>(api, service, {
    path: 'products',
    what: 'el producto',
    rows: (state) => state.products,
    body: productBody,
    defaults: () => ({
      name: '',
      description: null,
      productType: 'SIMPLE',
      salesChannel: 'BOTH',
      categoryId: null,
      taxRateId: null,
      isActive: true,
      ageRestriction: null,
      depositAmount: null,
      requiresConfirmation: false,
      imageUrl: null,
      defaultDiningMode: null,
      soldOutAt: [],
    }),
    view: (product, caller) => productView(service.state, product, caller),
    filters: ['isActive', 'categoryId', 'productType'],
    searchIn: ['name', 'description'],
    may: {
      create: 'CATALOG_CREATE_PRODUCT',
      change: 'CATALOG_EDIT_PRODUCT',
      remove: 'CATALOG_DELETE_PRODUCT',
    },
  });

  addCollection<Category>(api, service, {
    path: 'categories',
    what: 'la categoría',
    rows: (state) => state.categories,
    body: categoryBody,
    defaults: ({ tenant }) => ({
      name: '',
      description: null,
      parentId: null,
      color: null,
      iconUrl: null,
      imageUrl: null,
      ticketPriority: 0,
      printStation: null,
      isActive: true,
      sortOrder: rowsOf(service.state.categories, tenant.id).length,
    }),
    view: ({ tenantId, deletedAt, ...category }) => ({
      ...category,
      productCount: rowsOf(service.state.products, tenantId).filter(
        (product) => product.categoryId === category.id && !product.deletedAt,
      ).length,
    }),
    filters: ['isActive'],
    searchIn: ['name'],
    order: (a, b) => a.sortOrder - b.sortOrder,
    may: { create: 'CATALOG_CREATE_PRODUCT', change: 'CATALOG_EDIT_PRODUCT' },
  });

  addCollection<ModifierGroup>(api, service, {
    path: 'modifier-groups',
    what: 'el grupo',
    rows: (state) => state.modifierGroups,
    body: z.strictObject({
      name: z.string().min(1),
      description: nullableText.optional(),
      ticketPriority: z.int().optional(),
      isActive: z.boolean().optional(),
    }),
    defaults: () => ({
      name: '',
      description: null,
      ticketPriority: 1,
      isActive: true,
      options: [],
    }),
    view: ({ tenantId, deletedAt, options, ...group }) => group,
    searchIn: ['name'],
    may: { create: 'CATALOG_MODIFIERS_MANAGE', change: 'CATALOG_MODIFIERS_MANAGE' },
  });
};
