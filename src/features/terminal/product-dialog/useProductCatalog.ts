import { type UseQueryResult, useQueries } from '@tanstack/react-query';
import { useProductModifierBundle } from '@/domain/catalog/modifiers/productModifierQueries';
import { useBundleItemGroups, useBundleItems } from '@/domain/catalog/products/bundleQueries';
import type { BundleItem, Product, ProductVariant } from '@/domain/catalog/products/types';
import { useDeletedProducts } from '@/domain/catalog/products/useDeletedProducts';
import { useVariants, variantsQuery } from '@/domain/catalog/products/variantQueries';
import { variantedChildOf } from './combo';

const onSale = (variants: readonly ProductVariant[] = []) =>
  variants.filter(({ isActive }) => isActive);

/** Everything that the catalogue says about a product that is being sold. */
export function useProductCatalog({ id, productType, hasModifiers }: Product) {
  const isCombo = productType === 'BUNDLE';
  const variants = useVariants(isCombo || productType === 'VARIANTED' ? id : null);
  const modifiers = useProductModifierBundle(hasModifiers ? id : null, hasModifiers);
  const items = useBundleItems(isCombo ? id : null);
  const groups = useBundleItemGroups(isCombo ? id : null);
  const deleted = useDeletedProducts(
    (items.data ?? []).flatMap(({ childProductId }) => childProductId ?? []),
  );
  const components = useComponentVariants(items.data);

  const queries: Pick<UseQueryResult, 'isLoadingError' | 'refetch'>[] = [
    variants,
    modifiers,
    items,
    groups,
    ...components.queries,
  ];
  const failed = queries.filter(({ isLoadingError }) => isLoadingError);
  return {
    isLoading: variants.isLoading || modifiers.isLoading,
    variants: onSale(variants.data),
    modifiers: modifiers.data,
    isCombo,
    isComboLoading: items.isLoading || groups.isLoading || !deleted,
    comboItems: deleted && items.data,
    deletedProducts: deleted,
    comboGroups: groups.data,
    componentVariants: components.variantsOf,
    areComponentsLoading: components.queries.some(({ isLoading }) => isLoading),
    hasFailed: failed.length > 0,
    retry() {
      for (const query of failed) void query.refetch();
    },
  };
}

/** The variants that the cashier may choose for the components of a combo. */
function useComponentVariants(items: readonly BundleItem[] = []) {
  const productIds = [...new Set(items.flatMap((item) => variantedChildOf(item) ?? []))];
  const queries = useQueries({ queries: productIds.map(variantsQuery) });
  const variantsOf = (item: BundleItem) =>
    onSale(queries[productIds.indexOf(variantedChildOf(item) ?? '')]?.data).sort(
      (a, b) => a.sortOrder - b.sortOrder,
    );
  return { queries, variantsOf };
}
