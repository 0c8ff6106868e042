import { takeSold } from '@/domain/catalog/availability/availabilityQueries';
import { HOW_TO_MAKE_ROOM } from '@/platform/keyValueStore/howToMakeRoom';
import { isOutOfRoom } from '@/platform/keyValueStore/makeRoom';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { cartSubtotal } from '../../cart/cartTotals';
import { unitsOf } from '../../cart/linesLeft';
import { sentDiscount } from '../../cart/sentDiscount';
import type { ActiveOrder } from '../../cart/types';
import type { Seat } from '../../offline-queue/storage/queuedSale';
import {
  enqueueOfflineOpenTab,
  enqueueOfflineSale,
  enqueueOfflineSplit,
} from '../../offline-queue/storage/saleWrites';
import { shownCart } from '../../offline-queue/storage/shownCart';
import { getSyncStore } from '../../offline-queue/storage/syncStore';
import { paymentBody, type ShownTender } from '../../payments/paymentBody';
import { reconcileSplitLines } from '../../payments/splitLines';
import {
  detailsOf,
  hasSameDetails,
  NO_DETAILS,
  type PaymentDetails,
} from '../../payments/tender/paymentDetails';
import type { CreatePaymentDto, Taker } from '../../payments/types';
import { SaleProblem } from '../../SaleProblem';
import { findSeller } from '../begin/findSeller';
import { refuseIfOnAccount } from '../earlier-attempts/leaveToAccount';
import { refuseIfQueued } from '../earlier-attempts/refuseIfQueued';
import { printedCart } from '../end/printedCart';
import { cartOrderDto } from '../order/cartOrderDto';
import { isSameSum } from '../payment/refuseOtherTotal';
import { addedLineIds } from '../sale-record/addedLineIds';
import { earlierSales, saleAt } from '../sale-record/currentSale';
import { roundSentAt } from '../sale-record/sentCarts';
import { isJoined, isOthersToo, sentToAccountAt } from '../sale-record/standing';
import { NotStored, rememberSent } from '../sale-record/storeBeforeSending';
import type { SaleProgress } from '../sale-record/types';
import { mayHaveMoney } from '../sale-record/unfinishedCart';
import { dueOffline, offlineTotal, type SurchargedTender } from './offlineTotal';
import { queueSentForAccount } from './queueSentForAccount';
import { isSentAgain, refuseUnansweredCard } from './unansweredPayment';

/*
 * Sales without a network. Each answers null once it is on the device, or else why it isn't. The
 * caller clears the cart.
 */

export const runOfflineCheckout = (
  tender: SurchargedTender,
  plainMethodId?: string,
  colleague?: Taker,
) => {
  const write = ({ order, sale }: QueuedCart) => {
    const { amount, surcharged } = offlineTotal(sale, tender, plainMethodId);
    const shown = { ...tender, amount };
    return enqueueOfflineSale(getSyncStore(), {
      ...order,
      ...surcharged,
      ...earlierAttempt(sale.payment, shown),
      ...paymentBody('offline', shown),
      isCash: tender.isCash,
      received: sale.isPartPaid ? null : 0,
    });
  };
  return queue('No se pudo guardar la venta offline. Reintentá.', write, { colleague });
};

/** `items` are those of the cart, taken apart where the service may know some of them already. */
export const runOfflineOpenTab = (
  plainMethodId?: string,
  seat?: Seat,
  items?: ActiveOrder['items'],
) => {
  const write = ({ order, sale }: QueuedCart) => {
    // What was paid with a surcharge keeps it. Whoever charges the account finds out.
    const replacement = sale.hasSurcharge && !mayHaveMoney(sale) ? { plainMethodId } : {};
    return enqueueOfflineOpenTab(getSyncStore(), { ...order, ...replacement, seat });
  };
  return queue('No se pudo guardar la cuenta offline. Reintentá.', write, {
    items,
    isPaidLater: true,
  });
};

/** What is left to pay of a sale that several tenders share. */
export type OfflineSplit = {
  parts: readonly OfflinePart[];
  /** Of all these parts, whose amounts include it. */
  surcharge: number;
  /** What other parts had paid with a network. */
  received: number;
};

export type OfflinePart = PaymentDetails & {
  lineId: string;
  methodId: string;
  amount: number;
  tip?: number;
  isCash?: boolean;
  /** An attempt made with network, whose answer may have been lost. */
  earlier?: CreatePaymentDto;
};

export const runOfflineSplit = (
  { parts, surcharge, received }: OfflineSplit,
  plainMethodId?: string,
  colleague?: Taker,
) => {
  const write = ({ order, sale }: QueuedCart) => {
    const { due, ...surcharged } = dueOffline(sale, surcharge, plainMethodId);
    const fitted = due === null ? parts : reconcileSplitLines(parts, due);
    const payments = fitted.map((part) => ({
      ...paymentBody('offline', part),
      ...earlierAttempt(part.earlier, part),
      lineId: part.lineId,
      isCash: part.isCash,
    }));
    return enqueueOfflineSplit(getSyncStore(), { ...order, ...surcharged, payments, received });
  };
  return queue('No se pudo guardar el pago dividido offline. Reintentá.', write, { colleague });
};

const NO_ROOM = `Este equipo no tiene espacio para ventas sin conexión: anotala en papel y cargala cuando vuelva. ${HOW_TO_MAKE_ROOM}`;

type QueuedCart = ReturnType<typeof assembleOfflineOrder>;

type SaleOptions = { colleague?: Taker; items?: ActiveOrder['items']; isPaidLater?: boolean };

async function queue(
  failure: string,
  write: (cart: QueuedCart) => Promise<void>,
  sold: SaleOptions,
): Promise<string | null> {
  try {
    const cart = assembleOfflineOrder(sold);
    await refuseIfQueued(cart.sale);
    await queueSentForAccount(cart.sale, cart.order.createDto);
    await refuseIfOnAccount(cart.sale);
    refuseUnansweredCard(cart.sale, sold.isPaidLater);
    // Nothing leaves the device: where the queue has room for the sale, it is safe.
    await rememberSent(cart.sale).catch(unlessNotStored);
    await write(cart);
    takeSold(cart.items);
    return null;
  } catch (error) {
    if (isOutOfRoom(error)) return NO_ROOM;
    return error instanceof SaleProblem ? error.message : failure;
  }
}

function unlessNotStored(error: unknown) {
  if (!(error instanceof NotStored)) throw error;
}

function assembleOfflineOrder({ colleague, items, isPaidLater }: SaleOptions) {
  const seller = {
    ...findSeller(),
    ...(colleague && { sessionId: colleague.tillId, waiterId: colleague.id }),
  };
  const sale = saleAt(seller);
  const known = useActiveOrderStore.getState();
  const cart = { ...known, items: items ?? known.items };
  const loyaltyIdentifier = sale.createdWith?.loyaltyIdentifier;
  const order = {
    createDto: cartOrderDto(sale.cartId, cart, seller, { loyaltyIdentifier }),
    offlineId: sale.cartId,
    firstCartId: sale.firstCartId ?? undefined,
    soldBy: colleague && { id: colleague.id, name: colleague.name },
    shown: shownCart(cart, seller.locationId),
    discount: discountLeft(sale, cart, isPaidLater),
    kitchenTicket: {
      dishes: printedCart(cart),
      tableLabel: cart.place.tableLabel,
      sentAt: sentToAccountAt(sale) ?? roundSentAt(cart.attachedOrder?.id ?? ''),
    },
    orderId: sale.orderId ?? undefined,
    isJoined: isJoined(sale),
    takenOff: sale.lowering?.before,
    replaced: earlierSales(sale).map(({ cartId, orderId, tillIds, lines }) => ({
      id: cartId,
      orderId: orderId ?? undefined,
      tillIds,
      units: unitsOf(lines),
      addedIds: addedLineIds({ cartId }),
    })),
  };
  return { order, sale, items: cart.items };
}

function discountLeft(
  sale: SaleProgress,
  { discount, items }: Pick<ActiveOrder, 'discount' | 'items'>,
  isPaidLater?: boolean,
) {
  const sentTo = {
    isOthersToo: isOthersToo(sale),
    // One that still has to be placed may lose a dish to a refusal, with its share of the discount.
    isPaidLater: isPaidLater && sale.orderId !== null,
  };
  const left = discount && !sale.hasDiscount && sentDiscount(discount, cartSubtotal(items), sentTo);
  return left && left.value > 0 ? left : null;
}

/** The same payment goes on under its id. Another one is due only if the earlier did not arrive. */
function earlierAttempt(
  payment: CreatePaymentDto | null | undefined,
  shown: ShownTender & { amount: number },
) {
  if (!payment) return {};
  const { offlineId, paymentMethodId, amount } = payment;
  const insteadOf = { offlineId, paymentMethodId, amount };
  if (!isSentAgain(payment, shown) || !isSameSum(amount, shown.amount)) return { insteadOf };
  if (hasSameDetails(payment, shown)) return { paymentOfflineId: offlineId };
  // Under its id, the service would keep what somebody has corrected.
  return { insteadOf: { ...insteadOf, ...NO_DETAILS, ...detailsOf(payment) } };
}
