import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { orderKeys } from '@/core/cache/queryKeys';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { fetchOrderSplits } from '../order-splits/fetchOrderSplits';
import { pricedInTime } from './pricedInTime';
import { withPromotions } from './withPromotions';

/**
 * Whether the order on the screen has them, before anybody is told what to pay. It is shown as it is when
 * the service doesn't answer.
 */
export function usePromotionsInForce(orderId: string, { enabled = true } = {}) {
  const client = useQueryClient();
  const [isReady, setReady] = useState(!enabled);

  async function apply() {
    await withPromotions(await fetchOrderById(orderId), await fetchOrderSplits(orderId));
    await client.invalidateQueries({ queryKey: orderKeys.detail(orderId) });
  }
  const applyFirst = useEffectEvent(async () => {
    if (isReady) return;
    await pricedInTime(apply()).catch(() => undefined);
    setReady(true);
  });
  useEffect(() => void applyFirst(), []);
  return isReady;
}
