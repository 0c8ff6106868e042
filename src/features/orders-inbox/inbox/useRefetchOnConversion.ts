import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef } from 'react';
import { catchUp } from '@/core/cache/catchUp';
import { orderKeys, tableKeys } from '@/core/cache/queryKeys';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import type { OnlineOrder } from '@/domain/orders/online/types';
import type { PosOrder } from '@/domain/orders/types';

type Conversions = ReadonlyMap<string, OnlineOrder>;

/** By then the live link has mostly told of the sale itself, which saves a whole list. */
const TOLD_MS = 1000;

/**
 * Brings in the sale that an online order has become, wherever it was accepted: accepting refreshes the
 * online orders alone.
 */
export function useRefetchOnConversion(
  /** Null until they are read. */
  online: readonly OnlineOrder[] | null,
  isEnabled: boolean,
) {
  const client = useQueryClient();
  const branchId = useCurrentBranchId();
  const known = useRef<Conversions>(undefined);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only new orders are a reason to look
  useEffect(() => {
    const before = known.current;
    known.current = online ? new Map(online.map((one) => [one.id, one])) : undefined;
    if (!before || !online || !isEnabled) return;
    const newest = [...before.values()].reduce(
      (latest, { createdAt }) => (createdAt > latest ? createdAt : latest),
      '',
    );
    const sales = online.flatMap(({ id, createdAt, convertedToPosOrderId: saleId }) => {
      const earlier = before.get(id);
      // One that was accepted by itself may be a sale by the time it is seen first. Older ones come with their pages.
      const isNew = earlier ? earlier.convertedToPosOrderId !== saleId : createdAt > newest;
      return saleId && isNew ? saleId : [];
    });
    const isTold = (saleId: string) =>
      client
        .getQueryData<PosOrder[]>(tableKeys.openOrders(branchId))
        ?.some(({ id }) => id === saleId);
    // An old order is listed only while it waits to be accepted.
    const isGone = [...before.keys()].some((id) => !known.current?.has(id));
    if (!isGone && sales.length === 0) return;
    setTimeout(() => {
      if (isGone || !sales.every(isTold)) catchUp(client, orderKeys.lists());
    }, TOLD_MS);
  }, [online, isEnabled]);
}
