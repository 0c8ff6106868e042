import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { ownTaxRate, useTaxRates } from '@/domain/branches/tax-rates/taxRateQueries';
import { useProductsNamed } from '@/domain/catalog/products/productQueries';
import type { PosOrder } from '@/domain/orders/types';

/** The catalogue's rates for the dishes of an order, which names none. Asked for where tax comes on top only. */
export function useTaxRatesOf(order: PosOrder | undefined) {
  const taxed = order?.taxModeSnapshot === 'EXCLUSIVE' ? order.items : [];
  const ids = [...new Set(taxed.map(({ productId }) => productId))];
  const { products, isLoading } = useProductsNamed(ids);
  const { data: rates, isLoading: areRatesLoading } = useTaxRates(ids.length > 0);
  const usual = useCurrentUserStore(({ taxRate }) => taxRate);
  return {
    isLoading: isLoading || areRatesLoading,
    of(productId: string) {
      const product = products.find(({ id }) => id === productId);
      return ownTaxRate(product?.taxRateId, rates) ?? usual;
    },
  };
}
