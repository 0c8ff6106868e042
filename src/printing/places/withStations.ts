import { queryClient } from '@/core/cache/queryClient';
import { activeCategoriesQuery } from '@/domain/catalog/categories/categoryQueries';
import { allProductsQuery } from '@/domain/catalog/products/productQueries';
import type { PrintedOrder } from '@/domain/orders/printedOrder';

type Dish = PrintedOrder['items'][number];

/** The service names the stations of its dishes. Those of a cart have them from the menu on this device. */
export function withStations<Item extends Dish>(dishes: readonly Item[]): Item[] {
  const products = queryClient.getQueryData(allProductsQuery({ isActive: true }).queryKey)?.items;
  const categories = queryClient.getQueryData(activeCategoriesQuery.queryKey);
  const stationOf = ({ productId, printStation }: Dish) => {
    if (printStation || !productId) return printStation;
    const categoryId = products?.find(({ id }) => id === productId)?.categoryId;
    return categories?.find(({ id }) => id === categoryId)?.printStation;
  };
  return dishes.map((dish) => ({ ...dish, printStation: stationOf(dish) }));
}
