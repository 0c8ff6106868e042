import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useRef } from 'react';
import { useCan } from '@/core/permissions/grants';
import type { PosOrder } from '@/domain/orders/types';
import { showPromotions } from './showPromotions';
import { takesPromotions } from './withPromotions';

/**
 * For accounts that somebody looks at: a promotion may have been switched on since their last round, and those sold
 * without network had none. One with a discount keeps its sum until it is charged. It may be on the guests'
 * paper, and where the promotion was switched off by then, the charge tells both sums. Whoever takes no orders changes
 * none by looking at it.
 */
export function usePromotionsOnOpening(orders: readonly PosOrder[]) {
  const client = useQueryClient();
  const takesOrders = useCan('POS_CREATE_ORDER');
  const asked = useRef(new Set<string>());
  const ask = useEffectEvent(() => {
    for (const order of takesOrders ? orders : []) {
      if (asked.current.has(order.id)) continue;
      asked.current.add(order.id);
      const hasDiscount = Number(order.discountTotal) > 0;
      if (!hasDiscount && takesPromotions(order)) void showPromotions(client, order.id);
    }
  });
  const ids = orders.map(({ id }) => id).join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each order
  useEffect(() => ask(), [ids]);
}
