import { useQueries } from '@tanstack/react-query';
import { useOfflineStatus } from '@/core/device/useOfflineStatus';
import { ingredientLacked } from '@/domain/catalog/availability/shortageText';
import { useStockCheck } from '@/domain/catalog/availability/useStockCheck';
import { resolveMenuFilter } from '@/domain/catalog/menus/menuFilter';
import { useMenusBelow, useMenusNow } from '@/domain/catalog/menus/menuQueries';
import { useMenuInForce } from '@/domain/catalog/menus/useMenuInForce';
import { modifierBundleQuery } from '@/domain/catalog/modifiers/productModifierQueries';
import { bundleItemGroupsQuery, bundleItemsQuery } from '@/domain/catalog/products/bundleQueries';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import type { BundleItem } from '@/domain/catalog/products/types';
import { useDeletedProducts } from '@/domain/catalog/products/useDeletedProducts';
import { variantsQuery } from '@/domain/catalog/products/variantQueries';
import { variantsOnSale } from '@/domain/catalog/products/variantsOnSale';
import { partName } from '@/domain/orders/comboParts';
import type { DraftItem } from '@/domain/orders/types';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { useSentCarts } from '../sale-record/sentCarts';
import { mayBeThere } from '../sale-record/standing';
import { lineProblem } from './lineProblem';

type LineProblem = Pick<DraftItem, 'localId' | 'name'> & { text: string };

/** The lines of the cart that the catalogue has left behind since they were added. */
export function useLineProblems(): readonly LineProblem[] {
  const lines = useActiveOrderStore((cart) => cart.items);
  const diningMode = useActiveOrderStore((cart) => cart.diningMode);
  const onSale = useAllProducts({ isActive: true }, { enabled: lines.length > 0 });
  const products = onSale.data;
  // Without a network, each look at the cart would read them in vain first.
  const { isOffline } = useOfflineStatus();
  const isUnread = !products && (isOffline || onSale.isLoadingError);
  const menuWithout = useMenuWithout();
  const stockLeft = useStockLeft();
  const productOf = ({ productId }: DraftItem) =>
    products?.items.find(({ id }) => id === productId);
  const idsOf = (isWanted: (line: DraftItem) => unknown) => [
    ...new Set(lines.filter(isWanted).map(({ productId }) => productId)),
  ];

  const varianted = idsOf((line) => productOf(line)?.productType === 'VARIANTED');
  const configured = idsOf((line) => line.options.length > 0 || productOf(line)?.hasModifiers);
  const combos = idsOf((line) => productOf(line)?.productType === 'BUNDLE');
  const variants = useVariantsOnSale(varianted);
  const modifiers = useQueries({ queries: configured.map(modifierBundleQuery) });
  const comboItems = useQueries({ queries: combos.map(bundleItemsQuery) });
  const comboGroups = useQueries({ queries: combos.map(bundleItemGroupsQuery) });
  const parts = comboItems.flatMap(({ data = [] }) => data);
  const deletedProducts = useDeletedProducts(parts);
  const partVariants = usePartVariants(lines, parts);

  return lines.flatMap((line) => {
    const { localId, name, productId } = line;
    const text = lineProblem(line, diningMode, {
      isUnread,
      product: productOf(line) ?? (products && !products.truncated ? null : undefined),
      menuWithout: menuWithout(productId),
      ...stockLeft(line),
      variants: variants.get(productId),
      modifiers: modifiers[configured.indexOf(productId)]?.data,
      comboItems: comboItems[combos.indexOf(productId)]?.data,
      comboGroups: comboGroups[combos.indexOf(productId)]?.data,
      deletedProducts,
      partVariants,
    });
    return text ? [{ localId, name, text }] : [];
  });
}

/** On sale by now, of what the combos of the cart bring in a size that was chosen. */
function usePartVariants(lines: readonly DraftItem[], parts: readonly BundleItem[]) {
  const sized = new Set(
    lines
      .flatMap(({ bundleComponentSelections = [] }) => bundleComponentSelections)
      .flatMap(({ bundleItemId, selectedVariantId }) => (selectedVariantId ? bundleItemId : [])),
  );
  const productIds = [
    ...new Set(
      parts.flatMap(({ id, childProductId }) => (sized.has(id) ? (childProductId ?? []) : [])),
    ),
  ];
  return useVariantsOnSale(productIds);
}

/** Of each product, once they are known. */
function useVariantsOnSale(productIds: readonly string[]) {
  const variants = useQueries({ queries: productIds.map(variantsQuery) });
  return new Map(
    productIds.flatMap((id, index) => {
      const known = variants[index]?.data;
      return known ? [[id, variantsOnSale(known)] as const] : [];
    }),
  );
}

/** Answers the name of the menu in force where it leaves a product out. */
function useMenuWithout() {
  const menus = useMenusBelow().data ?? [];
  const { selectedMenuId, productIds } = resolveMenuFilter(
    menus,
    undefined,
    useMenuInForce().menuId,
  );
  // Only a new order is held against the menu: a table may go on with what it had.
  const isRound = useActiveOrderStore((cart) => cart.attachedOrder !== null);
  // Nobody knows which one has begun since the network went.
  const { isOffline } = useOfflineStatus();
  const name = menus.find(({ id }) => id === selectedMenuId)?.name;
  const isLeftOut = (productId: string) =>
    !isRound && !isOffline && productIds !== null && !productIds.has(productId);
  const lines = useActiveOrderStore((cart) => cart.items);
  const { isFetching } = useMenusNow(lines.some(({ productId }) => isLeftOut(productId)));
  return (productId: string) => (isLeftOut(productId) && !isFetching ? name : null);
}

/** Answers what is left of a product of which the cart has more, and what it lacks. */
function useStockLeft() {
  const lines = useActiveOrderStore((cart) => cart.items);
  const cartId = useActiveOrderStore((cart) => cart.committedOfflineId);
  const { stockOf, canAddUnits } = useStockCheck();
  // What the server has booked for this very cart is missing from the stock that it tells of.
  const mayBeBooked = useSentCarts(({ carts }) =>
    carts.some((sale) => sale.cartId === cartId && mayBeThere(sale)),
  );
  /** What can't be sold by itself has to go, and takes nothing from the others. */
  const sellable = lines.filter((line) =>
    [line, ...(line.bundleParts ?? [])].every((one) => canAddUnits([line], one, 0)),
  );
  return (line: DraftItem) => {
    if (mayBeBooked) return null;
    const together = sellable.includes(line) ? sellable : [...sellable, line];
    const part = line.bundleParts?.find((one) => !canAddUnits(together, one, 0));
    if (part) return { shortPart: partName(part) };
    if (canAddUnits(together, line, 0)) return null;
    const { remaining = null, limitingItemName = '' } = stockOf(line) ?? {};
    return { stockLeft: remaining, lacks: ingredientLacked(limitingItemName, line.name) };
  };
}
