import { type QueryClient, replaceEqualDeep } from '@tanstack/react-query';
import type { WholeList } from '@/core/cache/pagedList';
import { productKeys } from '@/core/cache/queryKeys';
import { showChange } from '@/core/cache/showChange';
import type { Product } from './types';

/** What the service tells of single products shows in the lists of all, which may be read again much later. */
export function showProducts(client: QueryClient, products: readonly Product[]) {
  const show = (filters: { isActive?: true }) =>
    showChange<WholeList<Product>>(
      client,
      { queryKey: productKeys.list({ ...filters, all: true }), exact: true },
      (list) => products.reduce(filters.isActive ? withOnSale : withProduct, list),
    );
  show({});
  show({ isActive: true });
}

const withOnSale = (list: WholeList<Product>, product: Product) =>
  product.isActive === false ? without(list, product) : withProduct(list, product);

function withProduct(list: WholeList<Product>, product: Product): WholeList<Product> {
  const known = list.items.find(({ id }) => id === product.id);
  if (!known) return { ...list, items: [...list.items, product], total: list.total + 1 };
  const now = replaceEqualDeep(known, { ...known, ...product });
  if (now === known) return list;
  return { ...list, items: list.items.map((one) => (one === known ? now : one)) };
}

function without(list: WholeList<Product>, { id }: Product): WholeList<Product> {
  const items = list.items.filter((one) => one.id !== id);
  return items.length === list.items.length ? list : { ...list, items, total: list.total - 1 };
}
