import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { pricedForCharge } from './pricedForCharge';
import { pricedInTime } from './pricedInTime';
import { showPromotions } from './showPromotions';

/**
 * Whether the order on the screen has them, before guests are told what to pay, or share it out. It is shown
 * as it is when the service doesn't answer.
 */
export function usePromotionsInForce(orderId: string, { enabled = true } = {}) {
  const client = useQueryClient();
  const [isReady, setReady] = useState(!enabled);
  const applyFirst = useEffectEvent(async () => {
    if (isReady) return;
    await pricedInTime(showPromotions(client, orderId, pricedForCharge)).catch(() => undefined);
    setReady(true);
  });
  useEffect(() => void applyFirst(), []);
  return isReady;
}
