import { toDecimal } from '@/core/money/money';
import { useActiveOrderStore } from '@/domain/cart/activeOrderStore';
import {
  enqueueOfflineOpenTab,
  enqueueOfflineSale,
  enqueueOfflineSplit,
} from '@/domain/offline-queue/saleWrites';
import { getSyncStore, hasSyncStore } from '@/domain/offline-queue/syncStore';
import { distributeTip } from '@/domain/payments/distributeTip';
import { cartOrderDto } from './cartOrderDto';
import { SaleProblem } from './SaleProblem';
import { currentSale, isFromBefore, storeCart } from './saleProgress';
import { findSeller } from './seller';

/*
 * Sales without a network. Each answers null once it is on the device, or else why it isn't. The
 * caller clears the cart.
 */

export const runOfflineCheckout = (
  paymentMethodId: string,
  waiterId: string | undefined,
  tip = 0,
  surcharge = 0,
) =>
  queue('No se pudo guardar la venta offline. Reintentá.', waiterId, (cart) => {
    // The order that the server has already holds the surcharge of an earlier attempt.
    const added = cart.hasSurcharge ? 0 : surcharge;
    return enqueueOfflineSale(getSyncStore(), {
      ...cart.order,
      paymentMethodId,
      amount: cart.amount.plus(added).toNumber(),
      tip,
      surcharge: added,
      paymentOfflineId: cart.paymentOfflineId,
    });
  });

export const runOfflineOpenTab = (waiterId?: string) =>
  queue('No se pudo guardar la cuenta offline. Reintentá.', waiterId, ({ order }) =>
    enqueueOfflineOpenTab(getSyncStore(), order),
  );

/** Whether the app was killed after the cart was queued, but before it was cleared. */
export async function isQueued(): Promise<boolean> {
  const { committedOfflineId } = useActiveOrderStore.getState();
  if (!committedOfflineId || !isFromBefore() || !hasSyncStore()) return false;
  const sale = await getSyncStore()
    .find(committedOfflineId)
    .catch(() => null);
  return sale !== null;
}

type SplitLine = {
  paymentMethodId: string;
  amount: number;
  lineId: string;
  /** The id of an attempt made with network, whose answer may have been lost. */
  paymentOfflineId?: string;
};

export const runOfflineSplit = (
  lines: readonly SplitLine[],
  waiterId: string | undefined,
  tip = 0,
) =>
  queue('No se pudo guardar el pago dividido offline. Reintentá.', waiterId, ({ order }) => {
    const tips = distributeTip(
      lines.map(({ amount }) => amount),
      tip,
    );
    const payments = lines.map((line, index) => ({ ...line, tip: tips[index] }));
    return enqueueOfflineSplit(getSyncStore(), { ...order, payments });
  });

type QueuedCart = ReturnType<typeof assembleOfflineOrder>;

async function queue(
  failure: string,
  waiterId: string | undefined,
  write: (cart: QueuedCart) => Promise<void>,
): Promise<string | null> {
  try {
    const cart = assembleOfflineOrder(waiterId);
    await storeCart();
    await write(cart);
    return null;
  } catch (error) {
    return error instanceof SaleProblem ? error.message : failure;
  }
}

function assembleOfflineOrder(waiterId: string | undefined) {
  const seller = findSeller(waiterId);
  const { cartId, orderId, due, hasDiscount, hasSurcharge, paymentOfflineId } = currentSale();
  const cart = useActiveOrderStore.getState();
  return {
    order: {
      createDto: cartOrderDto(cartId, cart, seller),
      offlineId: cartId,
      discount: hasDiscount ? null : cart.discount,
      orderId: orderId ?? undefined,
    },
    /** What the server has said, where the network went away in the middle. */
    amount: due === null ? cart.grandTotal().round() : toDecimal(due),
    hasSurcharge: hasSurcharge && due !== null,
    paymentOfflineId: paymentOfflineId ?? undefined,
  };
}
