import { useVariantAvailability } from '@/domain/catalog/availability/availabilityQueries';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import { readTogether } from '@/shell/pages/pageQuery';
import { groupSellable } from './sellableProducts';

/** How much the stock still allows, with the names of what is sold, read as one. */
export function useSellable() {
  const availability = useVariantAvailability();
  const products = useAllProducts();
  const isRead = availability.data && products.data;
  return {
    data: isRead && groupSellable(availability.data, products.data.items),
    ...readTogether(availability, products),
  };
}
