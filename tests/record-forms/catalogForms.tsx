/*
 * Lists the forms that edit the catalog, from categories and products to combos, options, menus
 * and promotions, in the same shape as the forms of the business. Each `record` function looks up
 * a seeded row by an id built from names, or has `recordIn` create the row, and `form` shows the
 * component for it. The ids at the top tie the entries together: one sandwich, one combo and one
 * side dish serve most of them. Three entries edit the same sandwich or its variant through
 * different sections of one page. The promotion stands apart because it is used twice, the second
 * time with other conditions.
 */
import { idOf } from '#demo/engine/ids';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import {
  categoryId,
  componentId,
  groupId,
  optionId,
  productId,
  variantId,
} from '#demo/seed/catalog';
import { menuId } from '#demo/seed/menus';
import { taxRateId } from '#demo/seed/taxRates';
import { findIn } from '#demo/state';
import { CategoryForm } from '@/domain/catalog/categories/form/CategoryForm';
import type { Category } from '@/domain/catalog/categories/types';
import type { Menu } from '@/domain/catalog/menus/types';
import type {
  CreditPool,
  ModifierGroup,
  ModifierOption,
  ProductModifierGroup,
} from '@/domain/catalog/modifiers/types';
import type { BundleItem, BundleItemGroup, ProductVariant } from '@/domain/catalog/products/types';
import type { Promotion } from '@/domain/sales/promotions/promotion';
import { MenuFormSheet } from '@/features/menus/menu-form/MenuFormSheet';
import { MenuPlanFormSheet } from '@/features/menus/plans/MenuPlanFormSheet';
import type { MenuPlan } from '@/features/menus/plans/menuPlans';
import { ModifierAssignSheet } from '@/features/modifiers/assignment/ModifierAssignSheet';
import { GroupFormSheet } from '@/features/modifiers/groups/GroupFormSheet';
import { OptionFormSheet } from '@/features/modifiers/options/OptionFormSheet';
import { CreditPoolFormSheet } from '@/features/modifiers/pools/CreditPoolFormSheet';
import { BundleItemSheet } from '@/features/products/combo/BundleItemSheet';
import { ComboGroupSheet } from '@/features/products/combo/ComboGroupSheet';
import { VariantSheet } from '@/features/products/variants/VariantSheet';
import { EditProductPage } from '@/features/products/wizard/EditProductPage';
import { PromotionFormSheet } from '@/features/promotions/form/PromotionFormSheet';
import { type Field, HIDDEN, ignore, type RecordForm, recordIn } from './RecordForm';

const sandwich = productId('Barros Luco');
const combo = productId('Colación');
const chips = productId('Papas fritas');
/**
 * This variant belongs to the side dish that `chips` names, so both lines have to change together.
 * Its price at one branch is edited by opening this variant.
 */
const shared = variantId('Papas fritas', 'Para compartir');
/**
 * Builds the id of a choice from the id of the combo and the name of the choice. The text must
 * match the one that the state's own ids are made from, or the lookup finds nothing.
 */
const choice = (name: string) => idOf(`choice ${combo} ${name}`);

/**
 * The id depends on the product alone, so an entry that is in the menu before and after the change
 * is equal on both sides.
 */
const entryOf = (id: string) => ({ id: `entry ${id}`, productId: id });

/**
 * One object serves as the earlier and the later value, so a promotion has to come out with all
 * three rewards as they were, the points included.
 */
const REWARDS = { discountType: 'PERCENT', discountValue: 10, points: 5 };

/**
 * The last entry of the list spreads this one and must spread its `fields` again, because the
 * outer spread alone would drop them all for the new ones. There the conditions lose their label
 * and hold ids instead of an amount. The switched-off category and product stay in those lists
 * while 'Postres' and the sandwich join them.
 */
const PROMOTION: RecordForm = {
  name: 'a promotion',
  // Takes whichever promotion comes first in the table, or undefined if there is none.
  record: ({ promotions }) => [...promotions.values()][0],
  path: 'promotions',
  fields: {
    name: ['Nombre*', 'Vecinos', 'Vecinos del barrio'],
    description: ['Descripción', 'Para quien vive cerca', 'Con carnet'],
    priority: ['Prioridad', 10, 20],
    salesChannel: [null, 'BOTH', 'POS'],
    startsAt: [null, '2025-03-01T15:30:00.000Z', '2025-03-02T15:30:00.000Z'],
    endsAt: [null, '2031-03-01T15:30:00.000Z', '2031-03-02T15:30:00.000Z'],
    stackable: [null, false, false],
    exclusiveGroup: ['Grupo exclusivo', 'barrio', 'vecinos'],
    conditions: [
      'Mínimo de orden',
      { minOrderAmount: 5000, weekdays: [1, 2] },
      { minOrderAmount: 6000, weekdays: [1, 2] },
      ['5.000', '6000'],
    ],
    // Goes with the conditions: they are one rule.
    rewards: [null, REWARDS, REWARDS],
    isActive: ['Promoción activa', true, false],
  },
  // In the conditions just the amount changes, and the weekdays beside it must survive. The form
  // has the old amount with a dot, '5.000', and the new one as '6000', so both texts are spelled
  // out. Two things are pressed to save, 'Vigencia' first; the usual button is named too because
  // `save` replaces the default.
  form: (promotion: Promotion) => <PromotionFormSheet promotion={promotion} onClose={ignore} />,
  save: ['Vigencia', 'Guardar cambios'],
};

/**
 * Holds pairs of an earlier and a later value without labels. `productWith` puts a label or null
 * before each pair: for the basics, `name` becomes ['Nombre*', 'Barros Luco', 'Barros Jarpa'] and
 * `ageRestriction` becomes [null, 18, 21]. Each section thus also covers what the other sections
 * write. `as const` keeps the pairs as tuples of two, without which the spread wouldn't fit the
 * type `Field`.
 */
const PRODUCT = {
  name: ['Barros Luco', 'Barros Jarpa'],
  description: ['Carne y queso', 'Jamón y queso'],
  productType: ['SIMPLE', 'SERVICE'],
  salesChannel: ['BOTH', 'POS'],
  categoryId: [categoryId('Platos de fondo'), categoryId('Para empezar')],
  taxRateId: [taxRateId(RESTAURANT, 'IVA'), taxRateId(RESTAURANT, 'Exento')],
  isActive: [true, false],
  ageRestriction: [18, 21],
  depositAmount: ['500.00', '700.00'],
  requiresConfirmation: [true, false],
  imageUrl: ['https://boldo.test/luco.png', 'https://boldo.test/jarpa.png'],
  defaultDiningMode: ['DINE_IN', 'TAKEAWAY'],
} as const;

/** A section of a product's page writes some of it. */
const productWith = (labels: Partial<Record<keyof typeof PRODUCT, string>>) =>
  Object.fromEntries(
    Object.entries(PRODUCT).map(([name, values]): [string, Field] => [
      name,
      [labels[name as keyof typeof PRODUCT] ?? null, ...values],
    ]),
  );

export const CATALOG_FORMS: readonly RecordForm[] = [
  {
    name: 'a category',
    // The name finds the id only; the fields call the category 'Entradas' from the start.
    record: (state) => state.categories.get(categoryId('Para empezar')),
    path: 'categories',
    fields: {
      name: ['Nombre*', 'Entradas', 'Para picar'],
      description: ['Descripción', 'Para compartir', 'Para uno'],
      parentId: [null, categoryId('Postres'), categoryId('Combos')],
      color: [null, '#2B6FCC', '#1A8A42'],
      iconUrl: [null, 'https://boldo.test/a.png', 'https://boldo.test/b.png'],
      imageUrl: [null, 'https://boldo.test/c.png', 'https://boldo.test/d.png'],
      ticketPriority: ['Prioridad de impresión', 2, 3],
      printStation: ['Estación de preparación', 'BARRA', 'PARRILLA'],
      isActive: ['Categoría activa', true, false],
      sortOrder: [null, 3, 4],
    },
    // The form gets no other categories, although the record has a parent. The parent has no
    // label, so it must be kept even though no choice for it is at hand.
    form: (category: Category) => (
      <CategoryForm category={category} categories={[]} onClose={ignore} />
    ),
  },
  {
    name: 'what a product is',
    record: (state) => state.products.get(sandwich),
    fields: productWith({ name: 'Nombre*', description: 'Descripción · opcional' }),
    // The page gets an id instead of the record and reads the product itself, so `form` ignores
    // its argument and the entry has no `path`.
    form: () => <EditProductPage productId={sandwich} section="basics" />,
  },
  {
    name: 'how a product is sold',
    record: (state) => state.products.get(sandwich),
    fields: productWith({
      ageRestriction: 'Edad mínima para vender',
      depositAmount: 'Depósito de envase (retornable)',
      requiresConfirmation: 'Revisar antes de mandar a cocina',
    }),
    form: () => <EditProductPage productId={sandwich} section="availability" />,
  },
  {
    name: 'the price of a product',
    // The price lies in a variant, not in the product. With no second name, the lookup takes the
    // variant that the product has without a choice of sizes.
    record: (state) => state.variants.get(variantId('Barros Luco')),
    fields: {
      name: [null, 'Estándar', 'Único'],
      price: ['Precio', '6900.00', '7900.00'],
      cost: [null, '2500.00', '2700.00'],
      sku: [null, 'LUCO-1', 'LUCO-2'],
      barcode: [null, '7801234500901', '7801234500902'],
      measureUnit: [null, null, null],
    },
    form: () => <EditProductPage productId={sandwich} section="pricing" />,
  },
  {
    name: 'a variant',
    record: (state) => state.variants.get(variantId('Papas fritas', 'Individual')),
    path: `products/${chips}/variants`,
    fields: {
      name: ['Nombre*', 'Individual', 'Chica'],
      price: ['Precio*', '3500.00', '3900.00'],
      cost: ['Costo de esta variante', '900.00', '950.00'],
      sku: ['SKU', 'PAPA-1', 'PAPA-2'],
      barcode: ['Código de barras', '7801234500911', '7801234500912'],
      measureUnit: [null, null, null],
      isActive: ['Variante activa', true, false],
    },
    form: (variant: ProductVariant) => (
      <VariantSheet productId={chips} variant={variant} onClose={ignore} />
    ),
  },
  {
    name: 'a variant at one branch',
    // The sample may have no such row, so one is created under a fixed id. The variant and the
    // branch are equal before and after: they say whose price this is.
    record: ({ branchPrices }) => recordIn(branchPrices, 'price'),
    path: `products/${chips}/variants`,
    fields: {
      variantId: [null, shared, shared],
      locationId: [null, BRANCHES.center, BRANCHES.center],
      price: ['Precio', '5500.00', '5900.00'],
      isAvailable: ['Disponible', true, false],
    },
    opens: shared,
    // The sheet is opened with the variant and not with the price that is being changed, which is
    // why `opens` gives another id and the parameter is a `ProductVariant`.
    form: (variant: ProductVariant) => (
      <VariantSheet productId={chips} variant={variant} onClose={ignore} />
    ),
  },
  {
    name: 'a component of a combo',
    record: (state) => state.bundleItems.get(componentId('Colación', 'Charquicán')),
    path: `products/${combo}/bundle-items`,
    fields: {
      childVariantId: [null, variantId('Charquicán'), variantId('Charquicán')],
      quantity: ['Cantidad', 2, 3],
      optional: ['Componente opcional', true, false],
      groupId: [null, choice('Plato'), choice('Bebida')],
    },
    // Both lists are empty, although the component belongs to a choice. That choice moves from
    // 'Plato' to 'Bebida' elsewhere, and the sheet must keep it without knowing either.
    form: (item: BundleItem) => (
      <BundleItemSheet productId={combo} item={item} candidates={[]} groups={[]} onClose={ignore} />
    ),
  },
  {
    name: 'the choices of a combo',
    record: (state) => state.bundleItemGroups.get(choice('Plato')),
    path: `products/${combo}/bundle-item-groups`,
    fields: {
      name: ['Nombre del grupo*', 'Plato', 'Plato de fondo'],
      minSelect: ['Mínimo', 1, 2],
      maxSelect: ['Máximo', 3, 4],
    },
    // The limits stay in order even if only one of them has changed: the higher minimum, 2, is
    // still below the lower maximum, 3.
    form: (group: BundleItemGroup) => (
      <ComboGroupSheet productId={combo} group={group} onClose={ignore} />
    ),
  },
  {
    name: 'a group of options',
    record: (state) => state.modifierGroups.get(groupId('Salsas')),
    path: 'modifier-groups',
    fields: {
      name: ['Nombre*', 'Salsas', 'Aderezos'],
      description: ['Descripción · opcional', 'Para las papas', 'Para todo'],
      ticketPriority: ['Prioridad de impresión', 2, 3],
      isActive: ['Grupo activo', true, false],
    },
    // This sheet calls back after a save as well as on closing, and neither call matters here. Its
    // button leads on to the options, so it has a text of its own.
    form: (group: ModifierGroup) => (
      <GroupFormSheet group={group} onClose={ignore} onSaved={ignore} />
    ),
    parts: ['Disponibilidad del grupo'],
    save: ['Guardar y ver opciones'],
  },
  {
    name: 'an option',
    record: (state) => state.modifierOptions.get(optionId('Salsas', 'Pebre')),
    path: `modifier-groups/${groupId('Salsas')}/options`,
    fields: {
      name: ['Nombre*', 'Pebre', 'Pebre picante'],
      description: ['Descripción · opcional', 'De la casa', 'Con ají verde'],
      label: ['Etiqueta corta', 'PEB', 'PIC'],
      priceDelta: ['Recargo por elegir esta opción', '500.00', '700.00'],
      isDefault: ['Preseleccionada en el POS', true, false],
      isActive: ['Opción activa', true, false],
      linkedVariantId: [null, variantId('Pan amasado'), variantId('Barros Luco')],
    },
    form: (option: ModifierOption) => (
      <OptionFormSheet groupId={groupId('Salsas')} option={option} onClose={ignore} />
    ),
    parts: ['Disponibilidad de la opción'],
  },
  {
    name: 'the options of a product',
    // A product can have several groups and a group several products, so only both ids together
    // find the one assignment.
    record: ({ modifierAssignments }) =>
      findIn(
        modifierAssignments,
        (one) => one.productId === chips && one.modifierGroupId === groupId('Salsas'),
      ),
    path: `products/${chips}/modifier-groups`,
    fields: {
      minSelect: ['Mínimo a elegir', 1, 2],
      maxSelect: ['Máximo a elegir', 3, 4],
      required: ['Obligatorio', true, false],
      freeIncludedQuantity: ['Opciones incluidas sin recargo', 1, 2],
      allowMultiple: [null, true, true],
      displayMode: [null, 'AUTO', 'ALWAYS_VISIBLE'],
      creditPoolId: [null, null, null],
      sortOrder: [null, 1, 2],
    },
    form: (assignment: ProductModifierGroup) => (
      <ModifierAssignSheet
        productId={chips}
        assignment={assignment}
        availableGroups={[]}
        poolOptions={[]}
        onClose={ignore}
      />
    ),
    parts: ['Personalizar reglas'],
  },
  {
    name: 'credits that groups share',
    // The pool is created if it is missing, and its product is the same before and after, which
    // ties it to the side dish whose `path` is read.
    record: ({ creditPools }) => recordIn(creditPools, 'pool'),
    path: `products/${chips}/credit-pools`,
    fields: {
      productId: [null, chips, chips],
      name: ['Nombre*', 'Salsas', 'Salsas y quesos'],
      credits: ['Créditos incluidos*', 2, 3],
    },
    form: (pool: CreditPool) => (
      <CreditPoolFormSheet productId={chips} pool={pool} onClose={ignore} />
    ),
  },
  {
    name: 'a menu',
    // The later list of products adds the sandwich to the switched-off one. It has no label, so
    // saving the name must keep both entries.
    record: (state) => state.menus.get(menuId('Once')),
    path: 'menus',
    fields: {
      name: ['Nombre*', 'Once', 'La tarde'],
      isActive: ['Menú activo', true, false],
      products: [null, [entryOf(HIDDEN.product)], [HIDDEN.product, sandwich].map(entryOf)],
    },
    form: (menu: Menu) => <MenuFormSheet menu={menu} onClose={ignore} />,
    save: ['Guardar datos y continuar'],
  },
  {
    name: 'the menu of one day',
    record: ({ menuPlans }) => recordIn(menuPlans, 'plan'),
    path: 'menu-plans',
    fields: {
      menuId: [null, menuId('Once'), menuId('Carta')],
      date: ['Fecha · año-mes-día*', '2031-05-10', '2031-05-11'],
      mealPeriod: [null, 'LUNCH', 'DINNER'],
      startMinute: ['Inicio', 720, 780, ['12:00', '13:00']],
      endMinute: ['Fin', 900, 960, ['15:00', '16:00']],
      locationId: [null, BRANCHES.center, BRANCHES.beach],
      notes: ['Notas', 'Día de la madre', 'Con música'],
      isPublished: [null, true, false],
    },
    // Times are minutes since midnight in the record and clock times in the form: 720 / 60 = 12
    // gives '12:00', and 960 gives '16:00'. Even the later start, 780, comes before the earlier
    // end, 900, so the period stays valid while only one of them has changed.
    form: (plan: MenuPlan) => (
      <MenuPlanFormSheet
        plan={plan}
        menuOptions={[]}
        branchOptions={[]}
        retryMenus={ignore}
        onClose={ignore}
      />
    ),
  },
  PROMOTION,
  {
    ...PROMOTION,
    name: 'a promotion for some products',
    fields: {
      ...PROMOTION.fields,
      type: [null, 'ITEM_DISCOUNT', 'ITEM_DISCOUNT'],
      conditions: [
        null,
        { categoryIds: [HIDDEN.category], productIds: [HIDDEN.product] },
        {
          categoryIds: [HIDDEN.category, categoryId('Postres')],
          productIds: [HIDDEN.product, sandwich],
        },
      ],
    },
  },
];
