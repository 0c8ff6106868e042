import { useQueries } from '@tanstack/react-query';
import { useEffect } from 'react';
import { toDecimal } from '@/core/money/money';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import { variantsQuery } from '@/domain/catalog/products/variantQueries';
import { variantsOnSale } from '@/domain/catalog/products/variantsOnSale';
import { computeLinePrice } from '@/domain/orders/linePrice';
import type { DraftItem, ServerAmount } from '@/domain/orders/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { tellOfNewPrices } from '@/domain/sales/cart/tellOfNewPrices';
import { weighedPrice } from '@/domain/sales/cart/weighedPrices';

/**
 * What came along from another branch costs what it does here, as soon as this one's catalogue is known. What isn't
 * sold here keeps its mark, and can't be charged without a network.
 */
export function usePricesOfBranch() {
  const items = useActiveOrderStore((cart) => cart.items);
  const correctPrice = useActiveOrderStore((cart) => cart.correctPrice);
  const branchId = useActiveOrderStore((cart) => cart.branchId);
  // What another window has taken from here to its own branch gets its prices there.
  const lines = items.filter(({ pricedIn }) => pricedIn && pricedIn !== branchId);
  const products = useAllProducts({ isActive: true }, { enabled: lines.length > 0 }).data?.items;
  const varianted = [
    ...new Set(lines.flatMap(({ variantId, productId }) => (variantId ? productId : []))),
  ];
  const variants = useQueries({ queries: varianted.map(variantsQuery) });

  useEffect(() => {
    const changed: string[] = [];
    for (const line of lines) {
      const product = products?.find(({ id }) => id === line.productId);
      if (!product || product.isAvailableAtBranch === false) continue;
      const { data, dataUpdatedAt } = variants[varianted.indexOf(line.productId)] ?? {};
      // Until this branch's prices are read, the general ones hold their place.
      const sold = variantsOnSale(dataUpdatedAt === 0 ? [] : data);
      const variant = sold.find(({ id }) => id === line.variantId);
      const listed = line.variantId ? variant?.price : product.defaultPrice;
      if (listed == null) continue;
      const unitPrice = priceOf(line, listed);
      if (!toDecimal(unitPrice).equals(line.unitPrice)) changed.push(line.name);
      correctPrice(line.localId, { unitPrice, pricedIn: undefined });
    }
    tellOfNewPrices(changed);
  });
}

function priceOf({ isOpenPrice, measureQuantity, unitPrice }: DraftItem, listed: ServerAmount) {
  if (isOpenPrice) return unitPrice;
  if (!measureQuantity) return String(listed);
  return weighedPrice(computeLinePrice(listed, [], measureQuantity));
}
