import { useActiveOrderStore } from '../cart/activeOrderStore';
import { checkoutStore } from '../checkout/on-screen/checkoutStore';

/** For what is looked up for the customer of now, and must not reach the next one. */
export function watchSale() {
  let hasEnded = false;
  const leave = useActiveOrderStore.subscribe((cart, earlier) => {
    const isEmptied = cart.items.length === 0 && earlier.items.length > 0;
    const isOtherAccount = cart.attachedOrder?.id !== earlier.attachedOrder?.id;
    hasEnded ||= isEmptied || isOtherAccount || cart.tenantId !== earlier.tenantId;
  });
  return { leave, isOver: () => hasEnded || checkoutStore.getState().isProcessing };
}
