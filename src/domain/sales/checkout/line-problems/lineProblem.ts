import {
  groupUnits,
  isGroupOverfull,
  isGroupUnmet,
} from '@/domain/catalog/modifier-selection/groupRules';
import { resolveEffectiveGroups } from '@/domain/catalog/modifier-selection/resolveEffectiveGroups';
import type { ModifierBundle } from '@/domain/catalog/modifiers/types';
import type {
  BundleItem,
  BundleItemGroup,
  Product,
  ProductVariant,
} from '@/domain/catalog/products/types';
import type { DiningMode } from '@/domain/orders/labels/diningModeLabels';
import type { BundleComponentSelection, DraftItem } from '@/domain/orders/types';

type ComboItem = Pick<BundleItem, 'id' | 'childProductId' | 'childProductName' | 'groupId'> &
  Partial<Pick<BundleItem, 'optional'>>;

/** What the catalogue says by now. Whatever is missing, nobody knows yet. */
export type SoldNow = {
  /** What this branch sells could not be read. */
  isUnread?: boolean;
  /** Null when it is not on sale any more. */
  product?: Pick<Product, 'salesChannel' | 'isAvailableAtBranch' | 'sellBy'> | null;
  /** The menu in force, where it leaves the product out. */
  menuWithout?: string | null;
  /** What the stock still allows, where the cart has more. */
  stockLeft?: number | null;
  /** The ingredient that is missing for it. */
  lacks?: string | null;
  /** What a combo brings, and the cart has more of than the stock allows. */
  shortPart?: string;
  /** Those on sale. */
  variants?: readonly Pick<ProductVariant, 'id' | 'sellBy'>[];
  modifiers?: ModifierBundle;
  comboItems?: readonly ComboItem[];
  comboGroups?: readonly BundleItemGroup[];
  deletedProducts?: ReadonlySet<string>;
  /** Those on sale of what a combo brings, by its product. */
  partVariants?: ReadonlyMap<string, readonly Pick<ProductVariant, 'id'>[]>;
};

/** Why a line can't be sold as it stands in the cart, and the way out. */
export function lineProblem(line: DraftItem, diningMode: DiningMode, sold: SoldNow): string | null {
  const { isUnread, product, menuWithout, stockLeft = null, lacks, shortPart } = sold;
  if (isUnread && line.pricedIn) {
    return 'Se agregó en otra sucursal, y no se sabe su precio acá. Quitalo, o reintentá en un momento.';
  }
  if (product === null) return 'Ya no se vende. Quitalo del pedido.';
  if (product?.salesChannel === 'COMMERCE') return 'Se vende solo online. Quitalo del pedido.';
  if (product?.isAvailableAtBranch === false) {
    return 'Figura agotado en esta sucursal. Quitalo, o consultá antes de cobrar.';
  }
  if (menuWithout) {
    return `No está en la carta «${menuWithout}», que rige ahora. Quitalo del pedido.`;
  }
  if (shortPart) return `No queda tanto de ${shortPart}. Editalo, o bajá la cantidad.`;
  if (stockLeft !== null) {
    const reason = lacks ? `: falta ${lacks}` : '';
    if (stockLeft < 1) return `Se agotó en esta sucursal${reason}. Quitalo del pedido.`;
    const left = stockLeft === 1 ? 'queda 1' : `quedan ${stockLeft}`;
    return `Solo ${left} en stock${reason}. Bajá la cantidad.`;
  }
  if (isVariantGone(line, sold)) return 'Esa variante ya no se vende. Editalo y elegí otra.';
  if (isWeighed(line, sold) && !line.measureQuantity) {
    return 'Ahora se vende por peso. Quitalo y agregalo con su cantidad.';
  }
  const comboChange = changeOfCombo(line, sold);
  if (comboChange) return `${comboChange}. Quitalo y armalo de nuevo.`;
  const resized = partWithoutVariant(line, sold);
  if (resized) return `${resized}: esa variante ya no se vende. Editalo y elegí otra.`;
  return sold.modifiers ? optionProblem(line, diningMode, sold.modifiers) : null;
}

const isVariantGone = ({ variantId }: DraftItem, { variants }: SoldNow) =>
  variantId !== null && variants !== undefined && !variants.some(({ id }) => id === variantId);

/** Of one product, some sizes may be weighed and others counted. */
const isWeighed = ({ variantId }: DraftItem, { product, variants }: SoldNow) =>
  (variantId ? variants?.find(({ id }) => id === variantId) : product)?.sellBy === 'WEIGHT';

/** Some of what was chosen is gone, or the choices are others. */
function changeOfCombo(
  { bundleComponentSelections = [], bundleParts = [] }: DraftItem,
  { comboItems, comboGroups = [], deletedProducts }: SoldNow,
): string | null {
  if (!comboItems) return null;
  const chosenIds = new Set(bundleComponentSelections.map(({ bundleItemId }) => bundleItemId));
  const chosen = comboItems.filter(({ id }) => chosenIds.has(id));
  const isDeleted = ({ childProductId }: { childProductId: string | null }) =>
    deletedProducts?.has(childProductId ?? '') === true;
  // What always comes with it nobody has chosen.
  const isPromised = ({ childProductName }: { childProductName?: string }) =>
    bundleParts.some((part) => part.productNameSnapshot === childProductName);
  const deleted =
    chosen.find(isDeleted) ??
    comboItems.find((item) => !item.groupId && isDeleted(item) && isPromised(item));
  if (deleted?.childProductName) return `El combo ya no trae ${deleted.childProductName}`;
  const brought = comboItems.filter(
    ({ id, groupId, optional }) => chosenIds.has(id) || (!groupId && !optional),
  );
  // The office may have put another dish in its place.
  const replaced = bundleParts.find(
    ({ productId }) =>
      productId && brought.every(({ childProductId }) => childProductId !== productId),
  );
  if (replaced) return `El combo ya no trae ${replaced.productNameSnapshot}`;
  const isOther =
    deleted !== undefined ||
    chosen.length < chosenIds.size ||
    comboGroups.some(({ id, minSelect, maxSelect }) => {
      const isMember = ({ groupId }: { groupId: string | null }) => groupId === id;
      const offered = comboItems.filter((item) => isMember(item) && !isDeleted(item)).length;
      const count = chosen.filter(isMember).length;
      return count < Math.min(minSelect, offered) || count > maxSelect;
    });
  return isOther ? 'El combo cambió' : null;
}

/** The name of what a combo brings in a size that is gone by now. */
function partWithoutVariant(
  { bundleComponentSelections = [] }: DraftItem,
  { comboItems = [], partVariants }: SoldNow,
): string | undefined {
  const isGone = ({ bundleItemId, selectedVariantId }: BundleComponentSelection) => {
    const part = comboItems.find(({ id }) => id === bundleItemId);
    const offered = partVariants?.get(part?.childProductId ?? '');
    return selectedVariantId && offered?.every(({ id }) => id !== selectedVariantId);
  };
  const gone = bundleComponentSelections.find(isGone);
  return comboItems.find(({ id }) => id === gone?.bundleItemId)?.childProductName;
}

export function optionProblem(
  { variantId, options }: DraftItem,
  diningMode: DiningMode,
  modifiers: ModifierBundle,
): string | null {
  const groups = resolveEffectiveGroups(modifiers, variantId, diningMode).filter(
    ({ displayMode }) => displayMode !== 'INFO_ONLY',
  );
  const wayOut = groups.length > 0 ? 'Editalo para seguir.' : 'Quitalo y agregalo de nuevo.';
  const offered = new Set(groups.flatMap((group) => group.options.map(({ id }) => id)));
  const gone = options.find(({ optionId }) => !offered.has(optionId));
  if (gone) return `«${gone.name}» ya no se ofrece. ${wayOut}`;
  for (const group of groups) {
    const chosen = options.filter(({ groupId }) => groupId === group.groupId);
    const units = groupUnits(chosen.map(({ optionId, quantity: qty }) => ({ optionId, qty })));
    if (isGroupUnmet(group, units)) return `Falta elegir: ${group.name}. ${wayOut}`;
    if (isGroupOverfull(group, units)) return `Sobran opciones: ${group.name}. ${wayOut}`;
  }
  return null;
}
