import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import type { ActiveOrder } from '../cart/types';
import { checkoutStore } from '../checkout/on-screen/checkoutStore';

/** Whether what is scanned from now on is for somebody else. */
export const isOtherSale = (cart: ActiveOrder, earlier: ActiveOrder) =>
  (cart.items.length === 0 && earlier.items.length > 0) ||
  cart.attachedOrder?.id !== earlier.attachedOrder?.id ||
  cart.tenantId !== earlier.tenantId;

/** For what is looked up for the customer of now, and must not reach the next one. */
export function watchSale() {
  const personNow = () => useCurrentUserStore.getState().user?.id;
  const person = personNow();
  let hasEnded = false;
  const leave = useActiveOrderStore.subscribe((cart, earlier) => {
    hasEnded ||= isOtherSale(cart, earlier);
  });
  return {
    leave,
    isOver: () => hasEnded || personNow() !== person || checkoutStore.getState().isProcessing,
  };
}
