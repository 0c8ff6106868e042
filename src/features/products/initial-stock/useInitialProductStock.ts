import { useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import type { PagedList } from '@/core/cache/pagedList';
import { plainQuantity } from '@/core/text/quantity';
import { productPath } from '@/domain/catalog/products/productPath';
import type { ProductVariant } from '@/domain/catalog/products/types';
import { backingItemQuery } from '@/domain/stock/inventory/inventoryQueries';
import { useProvisionResaleStock } from '@/domain/stock/inventory/inventoryWrites';
import { validateInitialQuantity } from './initialQuantity';

type InitialStock = {
  productId: string;
  /** As typed. */
  quantity: string;
  /** Without it, the product's only variant. */
  variantId?: string;
};

/** Starts to count a new product, or a new variant, in units. It may be called again after a failure. */
export function useInitialProductStock() {
  const { mutateAsync: provision } = useProvisionResaleStock();
  return useMutation({
    mutationFn: async ({ productId, quantity, variantId }: InitialStock, { client }) => {
      const problem = validateInitialQuantity(quantity);
      if (problem) throw new Error(problem);
      const id = variantId ?? (await onlyVariantOf(productId)).id;
      // There is one when the attempt before did its work and only its answer was lost.
      const begun = await client.fetchQuery({ ...backingItemQuery(id), staleTime: 0 });
      return (
        begun ??
        provision({ variantId: id, unit: 'unidad', initialQuantity: plainQuantity(quantity) })
      );
    },
  });
}

async function onlyVariantOf(productId: string): Promise<ProductVariant> {
  const { items, meta } = await apiClient
    .get(productPath(productId, 'variants'), { searchParams: { limit: 100 } })
    .json<PagedList<ProductVariant>>();
  const [variant] = items;
  if (!variant || items.length > 1 || meta.total !== 1) {
    throw new Error('Configurá las existencias de cada presentación desde el producto.');
  }
  if (variant.sellBy !== 'UNIT') {
    throw new Error('Las existencias por peso se configuran desde el producto.');
  }
  return variant;
}
