import { idOf } from '../engine/ids';
import type { Category, Product, Variant } from '../records/catalog';
import { put, type State } from '../state';
import { RESTAURANT } from './businesses';
import {
  SAMPLE_MENU,
  SAMPLE_OFFERS,
  type SampleCategory,
  type SampleOffer,
  type SampleProduct,
} from './menu';

const pesos = (amount: number) => amount.toFixed(2);

/** The ids of the sample records, so that tests can name them. */
export const productId = (name: string, tenantId = RESTAURANT): string =>
  idOf(`product ${tenantId} ${name}`);
export const variantId = (product: string, name = 'Estándar', tenantId = RESTAURANT): string =>
  idOf(`variant ${tenantId} ${product} ${name}`);
export const optionId = (group: string, name: string, tenantId = RESTAURANT): string =>
  idOf(`option ${tenantId} ${group} ${name}`);
export const paymentMethodId = (name: string, tenantId = RESTAURANT): string =>
  idOf(`payment method ${tenantId} ${name}`);
const groupId = (name: string, tenantId: string) => idOf(`modifier group ${tenantId} ${name}`);

function addModifierGroups(state: State, tenantId: string): void {
  for (const { group, options } of Object.values(SAMPLE_OFFERS)) {
    const id = groupId(group, tenantId);
    if (state.modifierGroups.has(id)) continue;
    put(state.modifierGroups, {
      id,
      tenantId,
      name: group,
      description: null,
      ticketPriority: 1,
      isActive: true,
      deletedAt: null,
      options: options.map(([name, price], sortOrder) => ({
        id: optionId(group, name, tenantId),
        modifierGroupId: id,
        name,
        description: null,
        label: null,
        priceDelta: pesos(price),
        sortOrder,
        isActive: true,
        isDefault: false,
      })),
    });
  }
}

function addPool(state: State, product: Product, pool: SampleOffer['pool']): string | null {
  if (!pool) return null;
  const { id: productId, tenantId } = product;
  const id = idOf(`credit pool ${productId} ${pool.name}`);
  return put(state.creditPools, { id, tenantId, productId, ...pool }).id;
}

function offer(state: State, product: Product, name: string, sortOrder: number): void {
  const rules = SAMPLE_OFFERS[name];
  if (!rules) throw new Error(`The menu offers "${name}", which nobody describes.`);
  put(state.modifierAssignments, {
    id: idOf(`assignment ${product.id} ${name}`),
    tenantId: product.tenantId,
    productId: product.id,
    modifierGroupId: groupId(rules.group, product.tenantId),
    minSelect: rules.min ?? 0,
    maxSelect: rules.max,
    required: rules.required ?? false,
    freeIncludedQuantity: rules.free ?? 0,
    allowMultiple: rules.max > 1 && !rules.removesIngredients,
    ingredientMode: rules.removesIngredients ?? false,
    displayMode: 'AUTO',
    creditPoolId: addPool(state, product, rules.pool),
    sortOrder,
  });
}

function addVariants(state: State, { id, tenantId }: Product, sample: SampleProduct): void {
  const forms = sample.variants ?? [{ name: 'Estándar', price: sample.price }];
  forms.forEach(({ name, price }, sortOrder) => {
    put<Variant>(state.variants, {
      id: variantId(sample.name, name, tenantId),
      tenantId,
      productId: id,
      name,
      price: pesos(price),
      cost: null,
      sku: null,
      barcode: sample.barcode ?? null,
      sellBy: sample.sellBy ?? 'UNIT',
      measureUnit: sample.sellBy === 'WEIGHT' ? 'kg' : null,
      trackInventory: false,
      isActive: true,
      sortOrder,
    });
  });
}

function addProduct(state: State, sample: SampleProduct, category: Category): void {
  const { tenantId, id: categoryId } = category;
  const product = put<Product>(state.products, {
    id: productId(sample.name, tenantId),
    tenantId,
    name: sample.name,
    description: sample.about ?? null,
    productType: sample.variants ? 'VARIANTED' : 'SIMPLE',
    salesChannel: sample.sellBy ? 'POS' : 'BOTH',
    categoryId,
    taxRateId: null,
    isActive: true,
    ageRestriction: sample.adultsOnly ? 18 : null,
    depositAmount: sample.deposit ? pesos(sample.deposit) : null,
    requiresConfirmation: sample.requiresConfirmation ?? false,
    imageUrl: null,
    defaultDiningMode: null,
    soldOutAt: [],
    deletedAt: null,
  });
  addVariants(state, product, sample);
  sample.offers?.forEach((name, index) => {
    offer(state, product, name, index);
  });
}

export function addCatalog(state: State, tenantId: string, menu: SampleCategory[]): void {
  addModifierGroups(state, tenantId);
  menu.forEach(({ name, color, station, products }, sortOrder) => {
    const category = put(state.categories, {
      id: idOf(`category ${tenantId} ${name}`),
      tenantId,
      name,
      description: null,
      parentId: null,
      color,
      iconUrl: null,
      imageUrl: null,
      ticketPriority: sortOrder,
      printStation: station,
      isActive: true,
      sortOrder,
      deletedAt: null,
    });
    for (const product of products) addProduct(state, product, category);
  });
}

/** A catalogue of the size that the speed measurements ask for. */
export function thousandProducts(): SampleCategory[] {
  const size = SAMPLE_MENU.reduce((sum, { products }) => sum + products.length, 0);
  return SAMPLE_MENU.map((category) => ({
    ...category,
    products: category.products.flatMap((product, index) => {
      const isFirst = category === SAMPLE_MENU[0] && index === 0;
      const copies = Math.floor(1000 / size) + (isFirst ? 1000 % size : 0);
      return Array.from({ length: copies }, (_, copy) =>
        copy === 0
          ? product
          : { ...product, name: `${product.name} ${copy + 1}`, barcode: undefined },
      );
    }),
  }));
}

export function addPaymentMethods(state: State, tenantId: string): void {
  const methods = [
    ['Efectivo', 'CASH'],
    ['Débito', 'CARD'],
    ['Crédito', 'CARD'],
    ['Transferencia', 'TRANSFER'],
    ['Gift card', 'GIFT_CARD'],
  ] as const;
  for (const [name, type] of methods) {
    const id = paymentMethodId(name, tenantId);
    put(state.paymentMethods, { id, tenantId, name, type, isActive: true, deletedAt: null });
  }
}
