import type { QueryClient } from '@tanstack/react-query';
import { bundleItemsQuery } from './bundleQueries';
import { allProductsQuery } from './productQueries';

/** The names of the combos on sale that a product is a part of. Without it, they go on being sold. */
export async function combosWith(client: QueryClient, productId: string): Promise<string[]> {
  const { items } = await client.fetchQuery(allProductsQuery({ isActive: true }));
  const combos = items.filter(({ productType }) => productType === 'BUNDLE');
  const parts = await Promise.all(combos.map(({ id }) => client.fetchQuery(bundleItemsQuery(id))));
  const isPart = ({ childProductId }: { childProductId: string | null }) =>
    childProductId === productId;
  return combos.filter((_combo, index) => parts[index]?.some(isPart)).map(({ name }) => name);
}
