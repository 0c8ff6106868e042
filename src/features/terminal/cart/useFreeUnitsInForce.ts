import { useQueries } from '@tanstack/react-query';
import { useEffect } from 'react';
import { resolveEffectiveGroups } from '@/domain/catalog/modifier-selection/resolveEffectiveGroups';
import { modifierBundleQuery } from '@/domain/catalog/modifiers/productModifierQueries';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { freeQuotasFor } from '../product-dialog/configuredLine';

/**
 * How many options are free depends on the dining mode, which is chosen after them: the cart has to
 * ask for what the order will cost. Until the product's rules are here, lines keep those they had.
 */
export function useFreeUnitsInForce() {
  const items = useActiveOrderStore((cart) => cart.items);
  const diningMode = useActiveOrderStore((cart) => cart.diningMode);
  const correctPrice = useActiveOrderStore((cart) => cart.correctPrice);
  const lines = items.filter(({ options }) => options.length > 0);
  const productIds = [...new Set(lines.map(({ productId }) => productId))];
  const bundles = useQueries({ queries: productIds.map(modifierBundleQuery) });

  useEffect(() => {
    for (const line of lines) {
      const bundle = bundles[productIds.indexOf(line.productId)]?.data;
      if (!bundle) continue;
      const groups = resolveEffectiveGroups(bundle, line.variantId, diningMode);
      const { byGroup, byPool } = freeQuotasFor(
        groups.filter(({ displayMode }) => displayMode !== 'INFO_ONLY'),
      );
      const isInForce =
        isSameQuota(line.modifierFreeQuota, byGroup) &&
        isSameQuota(line.modifierFreePoolQuota, byPool);
      if (!isInForce) {
        correctPrice(line.localId, {
          modifierFreeQuota: byGroup,
          modifierFreePoolQuota: byPool,
        });
      }
    }
  });
}

type Quota = Readonly<Record<string, number>>;

const isSameQuota = (before: Quota = {}, now: Quota) =>
  Object.keys({ ...before, ...now }).every((id) => before[id] === now[id]);
