import { useQueries } from '@tanstack/react-query';
import { modifierBundleQuery } from '@/domain/catalog/modifiers/productModifierQueries';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { optionProblem } from '../line-problems/lineProblem';

/**
 * Which line of the cart has options that its dining mode, which is chosen after them, or the catalogue
 * doesn't allow, or lacks one that it has to have. The server refuses such an order, and one that was queued
 * would never get through.
 */
export function useOptionProblem(): string | null {
  const items = useActiveOrderStore((cart) => cart.items);
  const diningMode = useActiveOrderStore((cart) => cart.diningMode);
  const products = useAllProducts({ isActive: true }, { enabled: items.length > 0 }).data?.items;
  const configured = new Set(
    products?.filter(({ hasModifiers }) => hasModifiers).map(({ id }) => id),
  );
  const lines = items.filter(
    ({ options, productId }) => options.length > 0 || configured.has(productId),
  );
  const productIds = [...new Set(lines.map(({ productId }) => productId))];
  const bundles = useQueries({ queries: productIds.map(modifierBundleQuery) });

  for (const line of lines) {
    const bundle = bundles[productIds.indexOf(line.productId)]?.data;
    const problem = bundle && optionProblem(line, diningMode, bundle);
    if (problem) return `${line.name}: ${problem}`;
  }
  return null;
}
