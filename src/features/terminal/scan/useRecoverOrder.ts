import { useEffect, useEffectEvent, useRef } from 'react';
import { showErrorToast } from '@/core/errors/errorToast';
import { useOrder } from '@/domain/orders/orderQueries';
import type { PosOrder } from '@/domain/orders/types';

/**
 * Loads an order that the terminal was opened for and hands it to `show`, once. `done` follows
 * whatever came of it, and takes the id away: the next time, the same order is shown again. Any page
 * on the device can open such a link, so that `show` must leave every deed to a press.
 */
export function useRecoverOrder(
  orderId: string | undefined,
  show: (order: PosOrder) => void,
  done: () => void,
) {
  // While it is read again, the order may show a balance that somebody has paid, or an old failure.
  const { data: order, error, isFetching } = useOrder(orderId);
  const handledId = useRef<string>(undefined);
  const handle = useEffectEvent(() => {
    if (order) show(order);
    else showErrorToast(error);
    done();
  });
  useEffect(() => {
    if (isFetching || orderId === handledId.current) return;
    handledId.current = orderId;
    if (orderId) handle();
  }, [orderId, isFetching]);
}
