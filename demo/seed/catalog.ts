/*
 * Turns the sample menu into catalogue records. addCatalog stores the modifier groups, then walks
 * the categories, and each product passes through its variants, its combo parts and its offers.
 * Records refer to each other by ids computed from tenant and name, not by lookups, so a reference
 * may point at something stored later. A product or category name therefore has to be unique
 * within its tenant.
 */
import { idOf } from '../engine/ids';
import {
  type Category,
  type DiningMode,
  type ModifierAssignment,
  type Product,
  plainProduct,
  type Variant,
} from '../records/catalog';
import { put, type State } from '../state';
import { RESTAURANT } from './businesses';
import {
  SAMPLE_MENU,
  SAMPLE_OFFERS,
  type SampleCategory,
  type SampleOffer,
  type SampleProduct,
  type SampleRule,
  type SampleVariant,
} from './menu';

/**
 * Amounts are stored as text with two decimals: 5900 becomes '5900.00'.
 */
const pesos = (amount: number) => amount.toFixed(2);

/** The ids of the sample records, so that tests can name them. */
export const productId = (name: string, tenantId = RESTAURANT): string =>
  idOf(`product ${tenantId} ${name}`);
/**
 * The default name has to match the one that addVariants gives to a product without listed
 * variants, or the short call would miss it.
 */
export const variantId = (product: string, name = 'Estándar', tenantId = RESTAURANT): string =>
  idOf(`variant ${tenantId} ${product} ${name}`);
export const componentId = (combo: string, part: string, tenantId = RESTAURANT): string =>
  idOf(`component ${productId(combo, tenantId)} ${part}`);
export const optionId = (group: string, name: string, tenantId = RESTAURANT): string =>
  idOf(`option ${tenantId} ${group} ${name}`);
export const paymentMethodId = (name: string, tenantId = RESTAURANT): string =>
  idOf(`payment method ${tenantId} ${name}`);
export const categoryId = (name: string, tenantId = RESTAURANT): string =>
  idOf(`category ${tenantId} ${name}`);
export const groupId = (name: string, tenantId = RESTAURANT): string =>
  idOf(`modifier group ${tenantId} ${name}`);

function addModifierGroups(state: State, tenantId: string): void {
  for (const { group, options } of Object.values(SAMPLE_OFFERS)) {
    const id = groupId(group, tenantId);
    // Offers can share a group under different rules. The first one creates it with its options,
    // and the others have nothing to add.
    if (state.modifierGroups.has(id)) continue;
    put(state.modifierGroups, {
      id,
      tenantId,
      name: group,
      description: null,
      ticketPriority: 1,
      isActive: true,
      deletedAt: null,
    });
    options.forEach(([name, price], sortOrder) => {
      put(state.modifierOptions, {
        id: optionId(group, name, tenantId),
        tenantId,
        modifierGroupId: id,
        name,
        description: null,
        label: null,
        priceDelta: pesos(price),
        sortOrder,
        isActive: true,
        isDefault: false,
        linkedVariantId: null,
      });
    });
  }
}

function addPool(state: State, product: Product, pool: SampleOffer['pool']): string | null {
  if (!pool) return null;
  const { id: productId, tenantId } = product;
  const id = idOf(`credit pool ${productId} ${pool.name}`);
  return put(state.creditPools, { id, tenantId, productId, ...pool }).id;
}

/**
 * An absent number becomes null, not 0, so an exception can leave it unstated: a rule with only
 * max 2 gives null, 2 and null. A given 0 stays 0.
 */
const ruleNumbers = ({ min, max, free }: SampleRule) => ({
  minSelect: min ?? null,
  maxSelect: max ?? null,
  freeIncludedQuantity: free ?? null,
});

/**
 * Stores one rule for each dining mode and each variant that the offer names; without any, it
 * stores nothing.
 */
function addExceptions(
  state: State,
  { id, tenantId }: ModifierAssignment,
  product: string,
  { inMode = {}, forVariant = {} }: SampleOffer,
): void {
  for (const [diningMode, rule] of Object.entries(inMode)) {
    put(state.modeRules, {
      id: idOf(`rule ${id} ${diningMode}`),
      tenantId,
      productModifierGroupId: id,
      diningMode: diningMode as DiningMode,
      ...ruleNumbers(rule),
    });
  }
  for (const [variant, rule] of Object.entries(forVariant)) {
    put(state.variantRules, {
      id: idOf(`rule ${id} ${variant}`),
      tenantId,
      productModifierGroupId: id,
      productVariantId: variantId(product, variant, tenantId),
      ...ruleNumbers(rule),
      modifierGroupIdOverride: null,
    });
  }
}

function offer(state: State, product: Product, name: string, sortOrder: number): void {
  const rules = SAMPLE_OFFERS[name];
  // Stops the seed at a misspelt offer instead of leaving the product without it.
  if (!rules) throw new Error(`The menu offers "${name}", which nobody describes.`);
  // Here an absent min or free counts as 0, unlike in the exceptions. With max 3 allowMultiple is
  // true, with 1 it is false, and for a group that removes ingredients it is false whatever the
  // max. The pool is stored while this record is built, so that its id is ready.
  const assignment = put<ModifierAssignment>(state.modifierAssignments, {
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
  addExceptions(state, assignment, product.name, rules);
}

function addCombo(
  state: State,
  { id, tenantId, name: comboName }: Product,
  { combo }: SampleProduct,
): void {
  // A product that is no combo gets two empty lists and stores nothing, so the caller needn't ask.
  const { fixed = [], choices = [] } = combo ?? {};
  // A null group marks a fixed part; the others carry the id of their choice.
  const parts: [name: string, groupId: string | null][] = fixed.map((name) => [name, null]);
  choices.forEach(({ name, min, max, of }, sortOrder) => {
    const group = put(state.bundleItemGroups, {
      id: idOf(`choice ${id} ${name}`),
      tenantId,
      productId: id,
      name,
      minSelect: min,
      maxSelect: max,
      sortOrder,
    });
    for (const part of of) parts.push([part, group.id]);
  });
  // The order runs through the fixed parts first: after two of them, a choice of three gets 2, 3
  // and 4. Name a part once per combo, as its id is made from the two names.
  parts.forEach(([part, groupId], sortOrder) => {
    put(state.bundleItems, {
      id: componentId(comboName, part, tenantId),
      tenantId,
      productId: id,
      childProductId: productId(part, tenantId),
      childVariantId: null,
      quantity: 1,
      optional: false,
      groupId,
      sortOrder,
    });
  });
}

function typeOf({ variants, combo }: SampleProduct): Product['productType'] {
  // Asked first, so a combo stays a BUNDLE even if it lists variants.
  if (combo) return 'BUNDLE';
  return variants ? 'VARIANTED' : 'SIMPLE';
}

function addVariants(state: State, { id, tenantId }: Product, sample: SampleProduct): void {
  // A product without listed variants still gets one, because price, barcode and unit are kept on
  // the variant.
  const forms = sample.variants ?? [{ name: 'Estándar', price: sample.price }];
  forms.forEach(({ name, price, barcode }: SampleVariant, sortOrder) => {
    put<Variant>(state.variants, {
      id: variantId(sample.name, name, tenantId),
      tenantId,
      productId: id,
      name,
      price: pesos(price),
      cost: null,
      sku: null,
      barcode: barcode ?? sample.barcode ?? null,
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
  // The fields after the spread replace the plain defaults. Any stated sellBy limits the product
  // to POS, and a deposit of 0 is stored as null, like none.
  const product = put<Product>(state.products, {
    ...plainProduct(),
    id: productId(sample.name, tenantId),
    tenantId,
    name: sample.name,
    description: sample.about ?? null,
    productType: typeOf(sample),
    salesChannel: sample.sellBy ? 'POS' : 'BOTH',
    categoryId,
    ageRestriction: sample.adultsOnly ? 18 : null,
    depositAmount: sample.deposit ? pesos(sample.deposit) : null,
    requiresConfirmation: sample.requiresConfirmation ?? false,
    deletedAt: null,
  });
  addVariants(state, product, sample);
  addCombo(state, product, sample);
  sample.offers?.forEach((name, index) => {
    offer(state, product, name, index);
  });
}

export function addCatalog(state: State, tenantId: string, menu: SampleCategory[]): void {
  addModifierGroups(state, tenantId);
  menu.forEach(({ name, color, station, parent, products }, sortOrder) => {
    // The parent's id is computed, so a child may stand before its parent in the menu. The
    // position sets both sortOrder and ticketPriority.
    const category = put(state.categories, {
      id: categoryId(name, tenantId),
      tenantId,
      name,
      description: null,
      parentId: parent ? categoryId(parent, tenantId) : null,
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
      // One product takes the remainder, so the first category needs at least one.
      const isFirst = category === SAMPLE_MENU[0] && index === 0;
      // With 30 products each gets 33 copies and the first 33 + 10 = 43, which makes 29 × 33 + 43
      // = 1000.
      const copies = Math.floor(1000 / size) + (isFirst ? 1000 % size : 0);
      // Copy 0 is the product itself, so combos still find their parts by name. The next ones are
      // numbered from 2 and leave out the product's barcode, so that it isn't repeated.
      return Array.from({ length: copies }, (_, copy) =>
        copy === 0
          ? product
          : { ...product, name: `${product.name} ${copy + 1}`, barcode: undefined },
      );
    }),
  }));
}

export function addPaymentMethods(state: State, tenantId: string): void {
  // Débito and Crédito share the type CARD, so code that treats them differently has to go by name
  // or id.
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
