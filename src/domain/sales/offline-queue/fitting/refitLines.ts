/*
 * Rewrites a waiting order's lines so that they name only what the menu still offers. Each line
 * goes through `fitItem`, which reads the product's sizes, modifiers and combo parts through one
 * shared reader and picks the nearest replacement. The result is compared with the line as sold;
 * only a changed line gets a note. The reader lives for one call, so nothing it has read outlasts
 * that.
 */
import type { PagedList } from '@/core/cache/pagedList';
import { toDecimal } from '@/core/money/money';
import { resolveEffectiveGroups } from '@/domain/catalog/modifier-selection/resolveEffectiveGroups';
import type { ModifierBundle } from '@/domain/catalog/modifiers/types';
import { atBranch } from '@/domain/catalog/products/atBranch';
import type {
  BundleItem,
  BundleItemGroup,
  ProductVariant,
  VariantBranchPrice,
} from '@/domain/catalog/products/types';
import { variantsOnSale } from '@/domain/catalog/products/variantsOnSale';
import type {
  BundleComponentSelection,
  CreatePosOrderDto,
  PosOrderItemDto,
} from '@/domain/orders/types';
import { refusalOf } from '../../requests/refusal';
import type { SendRequest } from '../../requests/serverRecords';
import type { QueuedSale, ShownLine } from '../storage/queuedSale';
import { fitOptions, fitParts } from './fitChoices';
import { readProductIds } from './readProductIds';

/**
 * While a sale waited, the office may have deleted a size, an option or a part of a combo. The dish was
 * served all the same: it is sent with what there still is, and its note says what was sold. Answers null
 * where the menu has all of it.
 */
export async function refitLines(
  request: SendRequest,
  { order, shown }: QueuedSale,
): Promise<CreatePosOrderDto | null> {
  if (!order) return null;
  const read = createReader(request, order.locationId);
  const items: PosOrderItemDto[] = [];
  for (const [place, item] of order.items.entries()) {
    const fitted = await fitItem(read, item, order.diningMode);
    // Comparing as text ignores keys that are undefined, so a line that never had options doesn't
    // count as changed. It does depend on key order, which holds because `fitItem` spreads the old
    // line first.
    const isSame = JSON.stringify(fitted) === JSON.stringify(item);
    items.push(isSame ? item : { ...fitted, notes: noteOf(item, fitted, shown?.lines[place]) });
  }
  // Unchanged lines were pushed as the same objects, so identity is enough here.
  const isSame = items.every((item, place) => item === order.items[place]);
  return isSame ? null : { ...order, items };
}

/** What of the dish is gone, by the names that it was sold with. */
function noteOf(item: PosOrderItemDto, fitted: PosOrderItemDto, line: ShownLine = { name: '' }) {
  const isLeft = ({ modifierOptionId }: { modifierOptionId: string }) =>
    fitted.options?.some((option) => option.modifierOptionId === modifierOptionId);
  const isOther = (field: 'variantId' | 'bundleComponentSelections') =>
    JSON.stringify(item[field]) !== JSON.stringify(fitted[field]);
  // The size must stay first: `hasLostSize` looks for its name right after `SOLD_WITH`. Option
  // names are found by position, so `line.options` has to run parallel to `item.options`. Names
  // that aren't known fall out, and if none is left the note is `CHANGED`.
  const gone = [
    isOther('variantId') && line.name,
    ...(item.options ?? []).map((option, place) => !isLeft(option) && line.options?.[place]),
    isOther('bundleComponentSelections') && line.parts,
  ].filter(Boolean);
  const note = gone.length > 0 ? `${SOLD_WITH}${gone.join(', ')}` : CHANGED;
  return [item.notes, note].filter(Boolean).join(' · ');
}
const SOLD_WITH = 'Se vendió con: ';
const CHANGED = 'Cambió en la carta después de venderse';

/** Whether a line of that name is sent as another size, because its own is gone. */
export const hasLostSize = ({ notes }: PosOrderItemDto, name: string) =>
  notes?.includes(SOLD_WITH + name) === true;

type Reader = ReturnType<typeof createReader>;

/** Of a deleted product there may be nothing to read: then its line stays as it is. */
function createReader(request: SendRequest, branchId: string | undefined) {
  const read = async <Answer>(path: string): Promise<Answer | undefined> => {
    try {
      return (await request(`products${path}`, 'GET')) as Answer;
    } catch (error) {
      // An unjudged failure must not pass for a missing product, so it is thrown on and ends the
      // refit. Other refusals answer undefined.
      if (refusalOf(error).isUnjudged) throw error;
    }
  };
  let productIds: Promise<ReadonlySet<string>> | undefined;
  return {
    async variants(productId: string) {
      const path = `/${productId}/variants`;
      const listed = (await read<PagedList<ProductVariant>>(`${path}?limit=100`))?.items ?? [];
      const soldHere = listed.map(async (variant) => {
        const prices = await read<VariantBranchPrice[]>(`${path}/${variant.id}/branch-prices`);
        return atBranch(variant, prices ?? [], branchId);
      });
      return variantsOnSale(await Promise.all(soldHere));
    },
    // Stays undefined when refused, unlike the lists below, which become empty: `fitItem` takes it
    // as the sign to leave the line alone.
    modifiers: (productId: string) => read<ModifierBundle>(`/${productId}/modifier-bundle`),
    parts: async (productId: string) =>
      (await read<BundleItem[]>(`/${productId}/bundle-items`)) ?? [],
    partGroups: async (productId: string) =>
      (await read<BundleItemGroup[]>(`/${productId}/bundle-item-groups`)) ?? [],
    /** Combos go on naming deleted products. */
    productIds() {
      // The promise is kept, not its result, so calls that overlap share one request.
      productIds ??= readProductIds(request);
      return productIds;
    },
  };
}

async function fitItem(
  read: Reader,
  item: PosOrderItemDto,
  diningMode: CreatePosOrderDto['diningMode'],
): Promise<PosOrderItemDto> {
  const { productId, variantId, options = [], bundleComponentSelections: parts } = item;
  const variants = await read.variants(productId);
  const variant = variants.find(({ id }) => id === variantId) ?? nearestTo(variants, item);
  const modifiers = await read.modifiers(productId);
  if (!variant || !modifiers) return item;
  // Nothing is added from `INFO_ONLY` groups, and a chosen option that only they offer is dropped.
  const groups = resolveEffectiveGroups(modifiers, variant.id, diningMode).filter(
    ({ displayMode }) => displayMode !== 'INFO_ONLY',
  );
  const fitted = fitOptions(options, groups);
  // `variantId` is set only where the line had one; otherwise a dish sold without a size would
  // look changed.
  return {
    ...soldBy(variant, item),
    ...(variantId && { variantId: variant.id }),
    options: fitted.length > 0 ? fitted : undefined,
    ...(parts && { bundleComponentSelections: await fitCombo(read, productId, parts) }),
  };
}

/** Without a size of its own, the product's first one is sold. */
function nearestTo([first, ...others]: readonly ProductVariant[], item: PosOrderItemDto) {
  // Compares what the same measure would cost now with the price sold at. For 5000, sizes at 4000
  // and 5500 are 1000 and 500 away, so the second wins. On a tie the earlier one stays.
  const distance = ({ price }: ProductVariant) =>
    toDecimal(price)
      .times(item.measureQuantity ?? 1)
      .minus(item.unitPrice)
      .abs();
  if (!first || !item.variantId) return first;
  return others.reduce((best, one) => (distance(one).lessThan(distance(best)) ? one : best), first);
}

/** A dish may have become one that is weighed, or has its price typed. */
function soldBy({ sellBy, price }: ProductVariant, item: PosOrderItemDto): PosOrderItemDto {
  // The weight is worked out backwards from the price: 6000 sold at 8000 per unit gives 0.75. A
  // price of 0 is left out because it can't divide, and rounding to three places may give 0, hence
  // the floor of 0.001.
  if (sellBy === 'WEIGHT' && !item.measureQuantity && Number(price) > 0) {
    const weight = toDecimal(item.unitPrice).div(price).toDecimalPlaces(3);
    return { ...item, measureQuantity: Math.max(weight.toNumber(), 0.001) };
  }
  // The price sold at stands in for the typed one, unless the line already has that.
  const isTyped = sellBy === 'OPEN' && item.openPrice === undefined;
  return isTyped ? { ...item, openPrice: Number(item.unitPrice) } : item;
}

async function fitCombo(
  read: Reader,
  productId: string,
  chosen: readonly BundleComponentSelection[],
): Promise<BundleComponentSelection[]> {
  // Parts of deleted products have to go before `fitParts` runs, or it could keep them or add them
  // to fill a group.
  const products = await read.productIds();
  const parts = (await read.parts(productId)).filter(
    ({ childProductId }) => childProductId && products.has(childProductId),
  );
  const fitted = fitParts(chosen, parts, await read.partGroups(productId));
  return Promise.all(
    fitted.map(async (part) => {
      const { selectedVariantId } = part;
      const childId = parts.find(({ id }) => id === part.bundleItemId)?.childProductId;
      // A part without a chosen size stays so, including those that `fitParts` has just added.
      if (!selectedVariantId || !childId) return part;
      const variants = await read.variants(childId);
      const isSold = variants.some(({ id }) => id === selectedVariantId);
      // A lost size gives way to the first on sale, not the nearest in price as for the dish
      // itself. With none on sale it becomes undefined.
      return isSold ? part : { ...part, selectedVariantId: variants[0]?.id };
    }),
  );
}
