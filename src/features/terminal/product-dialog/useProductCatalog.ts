/*
 * Gathers the queries behind a product on sale, such as its variants, modifiers and combo parts,
 * into one answer for the dialog. Each query is paired with its key, so that loading, missing data
 * and retrying are handled the same way for all of them. Once waiting is judged to be in vain, the
 * loading flags are dropped and whatever hasn't arrived counts as missing. The dialog can then
 * show what is known, and the `lacks…` flags tell the caller what must hold up the sale.
 */
import {
  type QueryKey,
  type UseQueryResult,
  useQueries,
  useQueryClient,
} from '@tanstack/react-query';
import { isServiceDown } from '@/core/errors/failedWrite';
import { useSoldOutProducts } from '@/domain/catalog/availability/useSoldOutProducts';
import {
  modifierBundleQuery,
  useProductModifierBundle,
} from '@/domain/catalog/modifiers/productModifierQueries';
import {
  bundleItemGroupsQuery,
  bundleItemsQuery,
  useBundleItemGroups,
  useBundleItems,
} from '@/domain/catalog/products/bundleQueries';
import type { BundleItem, Product } from '@/domain/catalog/products/types';
import { usePartProducts } from '@/domain/catalog/products/usePartProducts';
import { useVariants, variantsQuery } from '@/domain/catalog/products/variantQueries';
import { variantsOnSale } from '@/domain/catalog/products/variantsOnSale';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { useWaitsInVain } from '@/domain/sales/offline-queue/sending/useWaitsInVain';
import { variantedChildOf } from './combo';

/**
 * One shared set, so the fallback is the same object on every render.
 */
const NONE: ReadonlySet<string> = new Set();

/** Everything that the catalogue says about a product that is being sold, perhaps in place of a line of the cart. */
export function useProductCatalog(
  { id, productType, hasModifiers }: Product,
  editedLineId?: string,
) {
  const isCombo = productType === 'BUNDLE';
  // Combos are read as having variants too, since a variant may hold their price.
  const hasVariants = isCombo || productType === 'VARIANTED';
  const variants = useVariants(hasVariants ? id : null);
  const modifiers = useProductModifierBundle(hasModifiers ? id : null, hasModifiers);
  const items = useBundleItems(isCombo ? id : null);
  const groups = useBundleItemGroups(isCombo ? id : null);
  const componentIds = (items.data ?? []).flatMap(({ childProductId }) => childProductId ?? []);
  const parts = usePartProducts(items.data ?? []);
  const inCart = useActiveOrderStore((cart) => cart.items);
  // The edited line is left out, so that what it already holds isn't counted against the product
  // when it is changed.
  const others = inCart.filter(({ localId }) => localId !== editedLineId);
  const soldOut = useSoldOutProducts(componentIds, others);
  const components = useComponentVariants(items.data);

  const readings: Reading[] = [
    [variants, variantsQuery(id).queryKey],
    [modifiers, modifierBundleQuery(id).queryKey],
    [items, bundleItemsQuery(id).queryKey],
    [groups, bundleItemGroupsQuery(id).queryKey],
    ...components.readings,
  ];
  const isLoading = readings.some(([result]) => result.isLoading);
  const isInVain = useWaitsInVain(isLoading || !parts.deleted || parts.isInDoubt);
  // While the deleted parts are in doubt they count as unknown, which keeps `comboItems` undefined
  // and the combo loading. Once waiting is in vain, what is known is used, or else an empty set,
  // so that the combo can be shown at all.
  const knownDeleted = parts.isInDoubt && !isInVain ? undefined : parts.deleted;
  const deleted = knownDeleted ?? (isInVain ? NONE : undefined);
  // `isLoadingError` means that the first load failed. A failed refetch with older data at hand
  // isn't missing, and that data goes on being used.
  const isMissing = (result: Result) => result.isLoadingError || (result.isLoading && isInVain);
  const missing = readings.filter(([result]) => isMissing(result));
  const client = useQueryClient();
  return {
    isLoading: !isInVain && (variants.isLoading || modifiers.isLoading),
    hasVariants,
    variants: variantsOnSale(variants.data),
    modifiers: modifiers.data,
    isCombo,
    isComboLoading: !isInVain && (items.isLoading || groups.isLoading || !deleted),
    comboItems: deleted && items.data,
    deletedProducts: deleted,
    soldOut,
    // A part that isn't found, or has no limit, counts as 0 and so never raises the age.
    minimumAgeOf: ({ childProductId }: BundleItem) =>
      parts.find(childProductId)?.ageRestriction ?? 0,
    comboGroups: groups.data,
    componentVariants: components.variantsOf,
    areComponentsLoading: !isInVain && components.readings.some(([result]) => result.isLoading),
    /** Some of it is not known, for now. */
    lacksSome: missing.length > 0,
    /** Each has its own price. */
    lacksVariants: isMissing(variants),
    /**
     * Some may be compulsory, and an order without them would be refused when everybody is gone. Where the
     * service is there and only can't name them, it refuses the order at once.
     */
    lacksOptions: isMissing(modifiers) && !isAnswered(modifiers),
    // Asks again just for what was missing at the last render, including the variants of combo
    // parts.
    async retry() {
      for (const [reading, queryKey] of missing) {
        // One that gets no answer would only be waited for once more.
        await client.cancelQueries({ queryKey, exact: true });
        // Not awaited, so one slow answer doesn't hold back the next reading.
        void reading.refetch();
      }
    },
  };
}

type Result = Pick<UseQueryResult, 'isLoading' | 'isLoadingError' | 'refetch'>;
type Reading = [result: Result, queryKey: QueryKey];

/**
 * A query that is still waiting has no error and so counts as unanswered, which is why
 * `lacksOptions` also holds when the wait is in vain.
 */
const isAnswered = ({ error }: Pick<UseQueryResult, 'error'>) =>
  error !== null && !isServiceDown(error);

/** The variants that the cashier may choose for the components of a combo. */
function useComponentVariants(items: readonly BundleItem[] = []) {
  // Two parts with the same product share one query: children A, B, A become [A, B], and
  // `results[1]` belongs to B. Results are matched by this position, so the order of both lists
  // must stay the same.
  const productIds = [...new Set(items.flatMap((item) => variantedChildOf(item) ?? []))];
  const results = useQueries({ queries: productIds.map(variantsQuery) });
  function variantsOf(item: BundleItem) {
    // A product that isn't in the list gives index -1, where there is no result, and the part has
    // no known variants.
    const known = results[productIds.indexOf(variantedChildOf(item) ?? '')]?.data;
    return known && variantsOnSale(known).sort((a, b) => a.sortOrder - b.sortOrder);
  }
  const readings = results.map(
    (result, index): Reading => [result, variantsQuery(productIds[index]).queryKey],
  );
  return { readings, variantsOf };
}
