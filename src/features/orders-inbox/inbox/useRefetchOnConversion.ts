import { useEffect, useRef } from 'react';
import type { OnlineOrder } from '@/domain/orders/online/types';

type Conversions = ReadonlyMap<string, string | null | undefined>;

/**
 * Brings in the sale that an online order has become, wherever it was accepted: accepting refreshes the
 * online orders alone.
 */
export function useRefetchOnConversion(
  online: readonly OnlineOrder[],
  isEnabled: boolean,
  refetchSales: () => void,
) {
  const known = useRef<Conversions>(undefined);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only new orders are a reason to look
  useEffect(() => {
    const before = known.current;
    known.current = new Map(online.map((one) => [one.id, one.convertedToPosOrderId]));
    if (!before || !isEnabled) return;
    const isNew = ({ id, convertedToPosOrderId: saleId }: OnlineOrder) =>
      Boolean(saleId) && before.has(id) && before.get(id) !== saleId;
    // An old order is listed only while it waits to be accepted.
    const isGone = [...before.keys()].some((id) => !known.current?.has(id));
    if (isGone || online.some(isNew)) refetchSales();
  }, [online, isEnabled]);
}
