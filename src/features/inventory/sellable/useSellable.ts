import { useVariantAvailability } from '@/domain/catalog/availability/availabilityQueries';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import { groupSellable, type SellableLists } from './sellableProducts';

export function useSellable() {
  const availability = useVariantAvailability();
  const products = useAllProducts();
  const lists = groupSellable(availability.data ?? [], products.data?.items ?? []);
  const isLoading = availability.isLoading || products.isLoading;
  const isError = availability.isError || products.isError;
  return {
    ...lists,
    summary: isLoading ? 'Calculando…' : isError ? undefined : summaryOf(lists),
    isLoading,
    isError,
    isRefetching: availability.isRefetching,
    refetch() {
      void availability.refetch();
      void products.refetch();
    },
  };
}

function summaryOf({ agotados, porAgotarse }: SellableLists) {
  if (agotados.length > 0) return `${agotados.length} sin stock`;
  return porAgotarse.length > 0 ? `${porAgotarse.length} por agotarse` : 'Todo con stock';
}
