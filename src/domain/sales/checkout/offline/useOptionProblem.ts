import { useQueries } from '@tanstack/react-query';
import { modifierBundleQuery } from '@/domain/catalog/modifiers/productModifierQueries';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { optionProblem } from '../../cart/line-problems/lineProblem';

/**
 * Which line of the cart has options that its dining mode, which is chosen after them, or the catalogue
 * doesn't allow. The server refuses such an order, and one that was queued would never get through.
 */
export function useOptionProblem(): string | null {
  const items = useActiveOrderStore((cart) => cart.items);
  const diningMode = useActiveOrderStore((cart) => cart.diningMode);
  const lines = items.filter(({ options }) => options.length > 0);
  const productIds = [...new Set(lines.map(({ productId }) => productId))];
  const bundles = useQueries({ queries: productIds.map(modifierBundleQuery) });

  for (const line of lines) {
    const bundle = bundles[productIds.indexOf(line.productId)]?.data;
    const problem = bundle && optionProblem(line, diningMode, bundle);
    if (problem) return `${line.name}: ${problem}`;
  }
  return null;
}
