import { useEffect, useEffectEvent, useRef } from 'react';
import { showErrorToast } from '@/core/errors/errorToast';
import { useOrder } from '@/domain/orders/orderQueries';
import type { PosOrder } from '@/domain/orders/types';

/**
 * Loads an order that the terminal was opened for and hands it to `act`, once. `done` follows
 * whatever came of it.
 */
export function useRecoverOrder(
  orderId: string | undefined,
  act: (order: PosOrder) => void,
  done: () => void,
) {
  const { data: order, error } = useOrder(orderId);
  const handledId = useRef<string>(undefined);
  const handle = useEffectEvent((id: string) => {
    if (error) showErrorToast(error);
    else if (order) act(order);
    else return;
    handledId.current = id;
    done();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each answer is a reason to look again
  useEffect(() => {
    if (orderId && orderId !== handledId.current) handle(orderId);
  }, [orderId, order, error]);
}
