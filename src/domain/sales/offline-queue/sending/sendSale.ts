import { asSetNow } from '@/core/dates/serviceClock';
import { isServiceDown, mayBeDone } from '@/core/errors/failedWrite';
import { formatCLP, toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { ALREADY_SERVED, isServed } from '@/domain/orders/alreadyServed';
import { courierTripOf } from '@/domain/orders/couriers/courierTripOf';
import { isClosed } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { noteChangeGiven } from '../../payments/changeGiven';
import {
  findEarlierTry,
  findRepeatedOrder,
  findRepeatedTab,
} from '../../requests/findRepeatedOrder';
import { hasOthersDishes } from '../../requests/hasOthersDishes';
import { passIfRefused, refusalOf } from '../../requests/refusal';
import { completePayment, createPayment } from '../../requests/sendPayment';
import { findOrderId, type SendRequest, serverIdOf } from '../../requests/serverRecords';
import { keepShownTotal } from '../fitting/keepShownTotal';
import { refitSale } from '../fitting/refitSale';
import { splitExcess } from '../fitting/splitExcess';
import { missingOrder } from '../fitting/withoutRefused';
import { handOnTicket } from '../kitchen/handOnTicket';
import { tellCooks, withServedOnDishes } from '../kitchen/tellCooks';
import { FRESH, isStuck, type QueuedSale, type ReplacedOrder } from '../storage/queuedSale';
import type { SyncStore } from '../storage/syncStore';
import { atItsGuests } from '../why-it-waits/atItsGuests';
import { findAccountWith } from '../why-it-waits/isPlaced';
import { noteLateCharge } from '../why-it-waits/lateCharges';
import { isLeftToPeople, isUnpaidOrder } from '../why-it-waits/unpaidOrder';
import { addRound } from './addRound';
import { adjustOrder } from './adjustOrder';
import { asPlaced } from './asPlaced';
import { takeMarkBack } from './paidMark';
import { seatFollowers } from './seatFollowers';

/**
 * Sends what is left of a sale, one step after the other, until it is done or a step is refused. Each
 * step is recorded before the next one, so that a sale goes on where it stopped.
 */
export async function sendSale(store: SyncStore, request: SendRequest, queued: QueuedSale) {
  let sale: QueuedSale | null = queued;
  while (sale && !isLeftToPeople(sale)) {
    const progress = await sendNextStep(request, sale);
    if (progress.orderId) await seatFollowers(store, sale, progress.orderId);
    await noteLateCharge(sale, progress.orderId ?? sale.orderId);
    // Null as well when the cashier has discarded it meanwhile.
    sale = await store.change(sale.id, (known) => {
      const left = { ...known, ...progress, ...FRESH };
      return isDone(left) ? missingOrder(left) : left;
    });
  }
}

const hasSteps = ({
  kitchenTicket,
  plainMethodId,
  adjustments,
  payments,
  nameBefore,
}: QueuedSale) =>
  Boolean(kitchenTicket ?? plainMethodId) ||
  adjustments.length > 0 ||
  payments.length > 0 ||
  nameBefore !== undefined;

const isDone = (sale: QueuedSale) => sale.orderId !== undefined && !hasSteps(sale);

async function sendNextStep(request: SendRequest, sale: QueuedSale): Promise<Partial<QueuedSale>> {
  const { orderId, replaced = [], plainMethodId, total, adjustments, payments, drawer } = sale;
  const [earlier, ...othersReplaced] = replaced;
  if (earlier) {
    await cancelReplaced(request, sale.order, earlier).catch((error) => {
      if ((earlier.isStuck || isStuck(sale)) && isStumble(error)) tellStillThere();
      else passIfRefused(error);
    });
    return { replaced: othersReplaced };
  }
  const { sentLineIds } = sale.seat ?? {};
  if (!orderId && sentLineIds) return addRound(request, sale, sentLineIds);
  if (!orderId) {
    const order = isUnpaidOrder(sale) ? await atItsGuests(request, sale) : sale.order;
    return placeOrder(request, { ...sale, order });
  }
  if (sale.kitchenTicket) {
    await handOnTicket(sale, orderId);
    return { kitchenTicket: undefined };
  }

  if (plainMethodId) {
    const tender = { paymentMethodId: plainMethodId };
    await request(`pos-orders/${orderId}/payment-surcharge`, 'POST', tender).catch(passIfClosed);
    return { plainMethodId: undefined };
  }

  const [adjustment, ...otherAdjustments] = adjustments;
  if (adjustment) {
    await adjustOrder(request, sale, adjustment);
    return { adjustments: otherAdjustments };
  }
  const [payment, ...otherPayments] = payments;
  if (!payment) {
    if (sale.nameBefore !== undefined) await takeMarkBack(request, sale).catch(passIfRefused);
    return { nameBefore: undefined };
  }
  if (total !== undefined) return keepShownTotal(request, sale, { orderId, total });
  const { paymentId } = payment;
  const orderPath = `pos-orders/${orderId}`;
  if (paymentId) {
    await completePayment(request, orderPath, { ...payment, paymentId });
    const paid = toDecimal(payment.amount)
      .plus(payment.tip ?? 0)
      .toNumber();
    const booked = payment.isCash ? paid : 0;
    // A receipt that is printed later is made of the service's order.
    if (payment.amountTendered) noteChangeGiven(orderId, paid, payment.amountTendered);
    return {
      payments: otherPayments,
      drawer: drawer && { ...drawer, cash: toDecimal(drawer.cash).minus(booked).toNumber() },
    };
  }
  return createPayment(request, orderPath, payment, 'queue').then(
    (createdId) => ({ payments: [{ ...payment, paymentId: createdId }, ...otherPayments] }),
    (refusal) => splitExcess(request, orderPath, { sale, payment }, refusal),
  );
}

async function placeOrder(request: SendRequest, sale: QueuedSale): Promise<Partial<QueuedSale>> {
  const noted = sale.order && withServedOnDishes(sale.order);
  // Whatever the device can't tell the cooks, the money goes on.
  const order = await tellCooks({ ...sale, order: noted }).catch(() => noted);
  // What else was said of its guests may leave no room for that.
  const shortest =
    sale.order && isServed(sale.order) ? { ...sale.order, notes: ALREADY_SERVED } : sale.order;
  let answer: unknown;
  let orderId: string | undefined;
  try {
    answer = await sendShorter(request, new Set([order, noted, sale.order, shortest]));
    orderId = serverIdOf(answer);
  } catch (error) {
    // Nothing is owed where nobody finds any more what has its dishes, and the kitchen still gets them.
    const findRepeated = sale.payments.length > 0 ? findRepeatedOrder : findRepeatedTab;
    // What an earlier try has added to an account may speak against it.
    const mayBeJoined = order?.joinExisting && refusalOf(error).isAboutDish;
    const knownId =
      (await findRepeated(request, error, sentAs(sale))) ??
      (await findEarlierTry(request, error, sentAs(sale))) ??
      (mayBeJoined ? await findAccountWith(request, sale) : null);
    if (!knownId) return refitSale(request, sale, error);
    if (knownId === sentAs(sale).id) return { orderId: knownId, ...NOTHING_OWED };
    orderId = knownId;
  }
  orderId ??= await findOrderId(request, sentAs(sale));
  return asPlaced(request, sale, { orderId, answer });
}

const NOTHING_OWED = { plainMethodId: undefined, adjustments: [] };

/** The first of these that isn't malformed. */
async function sendShorter(
  request: SendRequest,
  [order, ...shorter]: Iterable<QueuedSale['order']>,
): Promise<unknown> {
  if (!order) return undefined;
  return request('pos-orders', 'POST', order).catch((error) => {
    if (shorter.length === 0 || !isMalformed(error)) throw error;
    return sendShorter(request, shorter);
  });
}

/** Among others, for notes that are longer than the service takes them. */
const isMalformed = (error: unknown) => [400, 422].includes(refusalOf(error).status ?? 0);

/** Sold again, it has an order of another id. */
const sentAs = ({ id, order, postponedAt }: QueuedSale) => ({
  id: order?.offlineId ?? id,
  order,
  sentAt: postponedAt === null ? undefined : Date.parse(asSetNow(postponedAt)),
});

/**
 * The sale in its place is over: no cart is left for dishes to leave, and its customer may be gone. So it asks about an
 * order that is closed and one that has money together, as people can only be told of either. `giveWay`
 * (`inPlaceOfEarlier.ts`) and `cancel` (`giveUpSale.ts`) do something else about each, and ask one by one.
 */
async function cancelReplaced(
  request: SendRequest,
  order: QueuedSale['order'],
  { id, orderId, tillIds = order ? [order.sessionId] : [], units, addedIds }: ReplacedOrder,
) {
  const knownId = orderId ?? (await findOrderId(request, { id, order, tillIds }));
  const path = `pos-orders/${knownId}`;
  if (units !== undefined) {
    const known = (await request(path, 'GET')) as PosOrder;
    if (isClosed(known.status) || Number(known.amountPaid)) return tellIfPaid(known);
    if (hasOthersDishes(known, { units, addedIds })) return tellStillOpen(known, SHARED);
    if (await courierTripOf(known)) return tellStillOpen(known, ON_ITS_WAY);
  }
  await request(`${path}/cancel`, 'POST').catch(async (error: unknown) => {
    if (refusalOf(error).isUnjudged) throw error;
    const known = (await request(path, 'GET')) as PosOrder;
    tellIfPaid(known);
    // Once the kitchen has begun, cancelling takes more rights than selling does.
    if (!isClosed(known.status) && !Number(known.amountPaid)) tellStillThere();
  });
}

const isStumble = (error: unknown) => mayBeDone(error) && !isServiceDown(error);

/** Nobody knows what the service has made of it, and the sale has waited for that long enough. */
const tellStillThere = () =>
  addToast({
    title: 'La orden anterior de una venta no se pudo anular',
    description: 'La venta se registra en otra orden. Buscá la anterior en Pedidos y anulala.',
    color: 'warning',
    timeout: 0,
  });

const tellStillOpen = (order: PosOrder, description: string) =>
  addToast({
    title: `La orden ${orderLabel(order)} sigue abierta`,
    description,
    color: 'warning',
    timeout: 0,
  });

const SHARED =
  'Otra persona le cambió productos. Los de antes se registraron también en otra orden: revisá que no se cobren dos veces.';

const ON_ITS_WAY =
  'Ya la tiene un repartidor, y después se vendió de nuevo sin conexión. Si no sirve, anulala en Pedidos.';

/** Without a network the cashier could not know that the earlier charge arrived, and charged again. */
function tellIfPaid(order: PosOrder) {
  const paid = Number(order.amountPaid ?? 0);
  if (paid <= 0) return;
  addToast({
    title: `${orderLabel(order)}: el cobro anterior sí entró`,
    description: `Son ${formatCLP(paid)}, y después se cobró de nuevo sin conexión. Revisá si el cliente pagó dos veces.`,
    color: 'warning',
    timeout: 0,
  });
}

/** Whether a closed order has been paid is found out with its payments. */
function passIfClosed(error: unknown) {
  if (refusalOf(error).conflict !== 'POS_ORDER_CLOSED') throw error;
}
