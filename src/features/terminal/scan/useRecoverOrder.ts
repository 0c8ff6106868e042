import { useEffect, useEffectEvent, useRef } from 'react';
import { showErrorToast } from '@/core/errors/errorToast';
import { useOrder } from '@/domain/orders/orderQueries';
import type { PosOrder } from '@/domain/orders/types';
import { watchScreen } from '@/ui/overlay/layers';

/** The terminal's own address follows a moment after the terminal itself. */
const ARRIVED_MS = 100;

const NOT_YET = (): boolean => false;

/**
 * Loads an order that the terminal was opened for and hands it to `show`, once. `done` follows
 * whatever came of it, and takes the id away: the next time, the same order is shown again. Any page
 * on the device can open such a link, so that `show` must leave every deed to a press.
 */
export function useRecoverOrder(
  orderId: string | undefined,
  show: (order: PosOrder, hasGoneOn: () => boolean) => void,
  done: () => void,
) {
  // While it is read again, the order may show a balance that somebody has paid, or an old failure.
  const { data: order, error, isFetching } = useOrder(orderId);
  const handledId = useRef<string>(undefined);
  const hasGoneOn = useRef(NOT_YET);
  useEffect(() => {
    hasGoneOn.current = NOT_YET;
    if (!orderId) return;
    const timer = setTimeout(() => {
      hasGoneOn.current = watchScreen();
    }, ARRIVED_MS);
    return () => clearTimeout(timer);
  }, [orderId]);
  const handle = useEffectEvent(() => {
    if (order) show(order, hasGoneOn.current);
    else showErrorToast(error);
    done();
  });
  useEffect(() => {
    if (isFetching || orderId === handledId.current) return;
    handledId.current = orderId;
    if (orderId) handle();
  }, [orderId, isFetching]);
}
