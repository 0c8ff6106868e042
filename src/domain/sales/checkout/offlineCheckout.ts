import { toDecimal } from '@/core/money/money';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import {
  enqueueOfflineOpenTab,
  enqueueOfflineSale,
  enqueueOfflineSplit,
} from '../offline-queue/saleWrites';
import { getSyncStore } from '../offline-queue/syncStore';
import { distributeTip } from '../payments/distributeTip';
import { cartOrderDto } from './cartOrderDto';
import { refuseIfQueued, refuseUnheardGiftCard } from './earlierSale';
import { SaleProblem } from './SaleProblem';
import {
  bearsUnpaidSurcharge,
  earlierSales,
  rememberSent,
  type SaleProgress,
  saleAt,
} from './saleProgress';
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
  plainMethodId?: string,
) =>
  queue('No se pudo guardar la venta offline. Reintentá.', waiterId, ({ order, sale }) =>
    enqueueOfflineSale(getSyncStore(), {
      ...order,
      ...offlineTotal(sale, surcharge, plainMethodId),
      ...earlierAttempt(sale, paymentMethodId),
      paymentMethodId,
      tip,
    }),
  );

export const runOfflineOpenTab = (waiterId?: string, plainMethodId?: string) =>
  queue('No se pudo guardar la cuenta offline. Reintentá.', waiterId, ({ order, sale }) => {
    const replacement = bearsUnpaidSurcharge(sale) ? { plainMethodId } : {};
    return enqueueOfflineOpenTab(getSyncStore(), { ...order, ...replacement });
  });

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
    await refuseIfQueued(cart.sale);
    refuseUnheardGiftCard(cart.sale);
    await rememberSent(cart.sale);
    await write(cart);
    return null;
  } catch (error) {
    return error instanceof SaleProblem ? error.message : failure;
  }
}

function assembleOfflineOrder(waiterId: string | undefined) {
  const seller = findSeller(waiterId);
  const sale = saleAt(seller);
  const cart = useActiveOrderStore.getState();
  const order = {
    createDto: cartOrderDto(sale.cartId, cart, seller),
    offlineId: sale.cartId,
    discount: sale.hasDiscount ? null : cart.discount,
    orderId: sale.orderId ?? undefined,
    replaced: earlierSales(sale).map(({ cartId, orderId, tillIds }) => ({
      id: cartId,
      orderId: orderId ?? undefined,
      tillIds,
    })),
  };
  return { order, sale };
}

/**
 * What a sale comes to without network. Where the network went away in the middle, the server has said
 * what is due, and its order may bear the surcharge of a tender that is not used after all.
 */
export function offlineTotal(sale: SaleProgress, surcharge: number, plainMethodId?: string) {
  const { hasSurcharge, due, dueWithoutSurcharge } = sale;
  const isReplaced = hasSurcharge && plainMethodId !== undefined;
  const known = isReplaced ? dueWithoutSurcharge : due;
  // It can't be replaced, so it is part of what is due.
  const added = hasSurcharge && !isReplaced && due !== null ? 0 : surcharge;
  const base =
    known === null ? useActiveOrderStore.getState().grandTotal().round() : toDecimal(known);
  return {
    amount: base.plus(added).toNumber(),
    surcharge: added,
    ...(isReplaced && { plainMethodId }),
  };
}

/** The same payment goes on under its id. Another one is due only if the earlier did not arrive. */
function earlierAttempt({ payment }: SaleProgress, paymentMethodId: string) {
  if (!payment) return {};
  const { offlineId, paymentMethodId: earlierMethodId, amount } = payment;
  if (earlierMethodId === paymentMethodId) return { paymentOfflineId: offlineId };
  return { insteadOf: { offlineId, paymentMethodId: earlierMethodId, amount } };
}
