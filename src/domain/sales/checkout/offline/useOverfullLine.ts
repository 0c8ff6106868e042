import { useQueries } from '@tanstack/react-query';
import { isGroupOverfull } from '@/domain/catalog/modifier-selection/groupRules';
import { resolveEffectiveGroups } from '@/domain/catalog/modifier-selection/resolveEffectiveGroups';
import { modifierBundleQuery } from '@/domain/catalog/modifiers/productModifierQueries';
import { useActiveOrderStore } from '../../cart/activeOrderStore';

/**
 * The name of a cart line with more options than its dining mode, which is chosen after them, allows.
 * The server refuses such an order, and one that was queued would never get through.
 */
export function useOverfullLine(): string | undefined {
  const items = useActiveOrderStore((cart) => cart.items);
  const diningMode = useActiveOrderStore((cart) => cart.diningMode);
  const lines = items.filter(({ options }) => options.length > 0);
  const productIds = [...new Set(lines.map(({ productId }) => productId))];
  const bundles = useQueries({ queries: productIds.map(modifierBundleQuery) });

  return lines.find(({ productId, variantId, options }) => {
    const bundle = bundles[productIds.indexOf(productId)]?.data;
    return resolveEffectiveGroups(bundle, variantId, diningMode).some((group) => {
      const chosen = options.filter(({ groupId }) => groupId === group.groupId);
      const units = chosen.reduce((sum, { quantity }) => sum + quantity, 0);
      return isGroupOverfull(group, units);
    });
  })?.name;
}
