import { mayBeDone, mayPassLater } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { hasPermission } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { lookOnceBack } from '@/core/writes/lookLater';
import { courierTripOf } from '@/domain/orders/couriers/courierTripOf';
import { isClosed, isPaid } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { unitsOf } from '../../cart/linesLeft';
import type { ActiveOrder } from '../../cart/types';
import { handOnOrder } from '../../offline-queue/kitchen/handOnTicket';
import { checkService, request } from '../../offline-queue/sending/offlineQueue';
import { takeMarkBack } from '../../offline-queue/sending/paidMark';
import { isInQueue } from '../../offline-queue/storage/isInQueue';
import type { QueuedSale } from '../../offline-queue/storage/queuedSale';
import { hasOthersDishes } from '../../requests/hasOthersDishes';
import { passIfRefused, refusalOf } from '../../requests/refusal';
import { send } from '../../requests/send';
import { findOrderId } from '../../requests/serverRecords';
import { wasThereBefore } from '../../requests/wasThereBefore';
import { fetchSettled } from '../payment/settleGiftCard';
import { addedLineIds } from '../sale-record/addedLineIds';
import { isOfBusiness } from '../sale-record/currentSale';
import { orderedAs } from '../sale-record/orderedAs';
import { useSentCarts } from '../sale-record/sentCarts';
import { isJoined, mayBeThere } from '../sale-record/standing';
import { NOTHING_SENT, type SaleProgress } from '../sale-record/types';
import { cancelUnsold, tellStillOpen, tellWithCourier } from './cancelUnsold';
import { warnOfJoined } from './joinedAccount';
import { findOnAccount, leaveOnAccount } from './leaveOnAccount';
import { leaveWithColleague } from './leaveWithColleague';
import { lookForLateOrder } from './lookForLateOrder';

/**
 * Cancels the unpaid order of a cart that was emptied, so that neither the kitchen nor the stock waits for
 * it. If some of it is paid, the cashier is told to give that back.
 */
export async function giveUpSale(cart: ActiveOrder) {
  const { items } = cart;
  const { carts, givenUp } = useSentCarts.getState();
  const isOfCart = ({ lines }: SaleProgress) =>
    lines.some(({ localId }) => items.some((line) => line.localId === localId));
  const mayHaveOrder = (sale: SaleProgress) => sale.orderId !== null || mayBeThere(sale);
  const sent = carts.filter((sale) => isOfCart(sale) && mayHaveOrder(sale));
  for (const sale of sent) if (isJoined(sale)) void leaveOnAccount(sale, cart);
  const sales = sent.filter((sale) => !isJoined(sale));
  if (sales.length === 0) return;
  const others = givenUp.filter((one) => sales.every(({ cartId }) => cartId !== one.cartId));
  useSentCarts.setState({ givenUp: [...others, ...sales] });
  for (const { cartId } of sales) emptied.set(cartId, cart);
  for (const sale of sales) {
    if (!(await findOnAccount(sale, cart).catch(() => false))) continue;
    forgetGivenUp(sale.cartId);
    await leaveOnAccount(sale, cart);
  }
  await cancelGivenUp();
  const mayWait = sales.find((sale) => isWaiting(sale) && mayBePaid(sale));
  if (mayWait) warnOfMoney(mayWait);
}

/**
 * People have taken a sale out of the queue, where it waited for an answer: the server may have its order, and its
 * money. What they discard may come back, and was perhaps eaten, so that its order is left to them.
 */
export async function giveUpQueued(discarded: QueuedSale) {
  const { id, tenantId, branchId, order, orderId, nameBefore, payments, shown } = discarded;
  if (!order) return;
  const sale: SaleProgress = {
    ...NOTHING_SENT,
    cartId: cartIdOf({ id, order }),
    tenantId: tenantId ?? null,
    lines: [],
    standing: 'sent',
    tillIds: [order.sessionId],
    orderId: orderId ?? null,
    locationId: branchId ?? null,
    isDiscarded: true,
    accountAt:
      payments.length === 0 && order.tableId
        ? { tableId: order.tableId, tableLabel: shown?.table ?? null, since: 0 }
        : null,
    nameBefore,
  };
  useSentCarts.setState(({ givenUp }) => ({ givenUp: [...givenUp, sale] }));
  await cancelGivenUp();
}

/** They have thought better of it: what they read of its order meanwhile is no longer so. */
export function undoGiveUp(sale: QueuedSale, title: string) {
  const cartId = cartIdOf(sale);
  forgetGivenUp(cartId);
  addToast({ title, color: 'success', dedupeKey: noticeKey(cartId) });
}

const cartIdOf = ({ id, order }: Pick<QueuedSale, 'id' | 'order'>) => order?.offlineId ?? id;

const noticeKey = (cartId: string) => `given-up ${cartId}`;

/** What was in them. After a restart, nobody can tell the kitchen. */
const emptied = new Map<string, ActiveOrder>();

let cancelling: Promise<void> | null = null;

/** Cancels what carts have left that were given up. During an outage nobody could, so it is asked for again after that. */
export function cancelGivenUp(): Promise<void> {
  cancelling ??= cancelAll().finally(() => {
    cancelling = null;
  });
  return cancelling;
}

async function cancelAll() {
  /** The service stumbles over these. */
  const putOff = new Set<string>();
  for (let sale = nextGivenUp(putOff); sale; sale = nextGivenUp(putOff)) {
    const { cartId } = sale;
    try {
      await cancel(sale).catch((error) => {
        // A single lost answer is worth another try.
        if (!mayPassLater(error)) throw error;
        return cancel(sale);
      });
    } catch (error) {
      if (refusalOf(error).isOutage) {
        await checkService();
        return tryAgainSoon();
      }
      if (mayBeDone(error)) {
        putOff.add(cartId);
        continue;
      }
      if (mayBePaid(sale)) warnOfMoney(sale);
      const given = sale;
      if (httpStatusOf(error) === 404) {
        if (given.accountAt) warnOfJoined(given);
        lookForLateOrder(given, () => cancel(given));
      }
    }
    forgetGivenUp(cartId);
  }
  if (putOff.size > 0) tryAgainSoon();
}

function forgetGivenUp(cartId: string) {
  emptied.delete(cartId);
  useSentCarts.setState(({ givenUp }) => ({
    givenUp: givenUp.filter((one) => one.cartId !== cartId),
  }));
}

/** Until the next sale, the kitchen would cook for nobody. */
const tryAgainSoon = () => lookOnceBack('given-up carts', () => cancelGivenUp().then(() => null));

/** Other businesses, and branches where the user doesn't sell, wait until somebody works there again. */
function nextGivenUp(putOff: ReadonlySet<string>): SaleProgress | undefined {
  const { user, permissions } = useCurrentUserStore.getState();
  return useSentCarts
    .getState()
    .givenUp.find(
      (sale) =>
        !putOff.has(sale.cartId) &&
        isOfBusiness(user?.tenantId ?? null, sale) &&
        (sale.locationId === null ||
          hasPermission(permissions, 'POS_CREATE_ORDER', sale.locationId)),
    );
}

/**
 * Nobody is about to pay. So, unlike `giveWay` (`inPlaceOfEarlier.ts`), it asks about any money before it asks whether
 * the order is closed: no later charge would show it to people. What they have discarded in the queue comes first, as
 * it may have been eaten, and a payment without an answer last: whoever charges a cart has read of that on the sheet.
 */
async function cancel(sale: SaleProgress) {
  const { cartId, locationId, tillIds, giftCard, paymentOfflineId, accountAt } = sale;
  if (isJoined(sale)) return;
  // The app was closed before the cart was emptied of what is sold from there.
  if (await isInQueue(cartId)) return;
  const wanted = { id: cartId, order: { locationId: locationId ?? undefined }, tillIds };
  const id = sale.orderId ?? (await findOrderId(send, wanted));
  const order = await fetchSettled(sale, id);
  if (wasThereBefore(order, { id: orderedAs(sale), isToJoin: accountAt !== null })) {
    if (!sale.isDiscarded) return;
    return warn(
      sale,
      `Lo que descartaste sigue en la orden ${orderLabel(order)}`,
      'Es la cuenta de toda la mesa: no la anules. Si no se lo llevan, descontalo ahí.',
    );
  }
  // Whoever discarded it may have taken that back meanwhile.
  if (sale.isDiscarded && (await isInQueue(cartId))) return;
  if (sale.nameBefore !== undefined) await offerToCharge(sale, order);
  const paid = Number(order.amountPaid ?? 0);
  if (sale.isDiscarded && paid === 0) {
    const advice = 'Descartaste su venta. Si el cliente no se la lleva, anulala en Pedidos.';
    if (!isClosed(order.status)) tellStillOpen(order, advice, { dedupeKey: noticeKey(cartId) });
    return;
  }
  if (paid > 0) {
    const isAwaited = isPaid(order) && !sale.isDiscarded;
    // Whoever has paid waits for their food.
    if (isAwaited) await handOnOrder(order, cartId);
    return warn(
      sale,
      `La orden ${orderLabel(order)} tiene ${formatCLP(paid)} pagados`,
      isAwaited
        ? 'Va a la cocina igual. Si el cliente no se la lleva, devolvelos ahí y avisá a la cocina.'
        : 'Si el cliente no se la lleva, devolvelos ahí.',
    );
  }
  if (isClosed(order.status)) return;
  if (hasOthersDishes(order, { units: unitsOf(sale.lines), addedIds: addedLineIds(sale) })) {
    return leaveWithColleague(sale, order, emptied.get(cartId));
  }
  // Once another payment was sent, only people can tell what became of it.
  if (paymentOfflineId !== null && !giftCard) {
    const advice = 'Tuvo un cobro sin respuesta. Si el cliente no lo pagó, anulala en Pedidos.';
    return void tellStillOpen(order, advice);
  }
  const trip = await courierTripOf(order);
  if (trip) {
    // As long as the courier waits for it, too, nobody may have told the kitchen. What was sold anew is cooked there.
    if (emptied.has(cartId) && trip.status === 'ASSIGNED') await handOnOrder(order, cartId);
    return tellWithCourier(order);
  }
  await cancelUnsold(order, 'Se vació el carrito antes de pagar');
}

/** The payment that its name speaks of will not come. */
const offerToCharge = ({ nameBefore }: SaleProgress, { id, locationId }: PosOrder) =>
  takeMarkBack((path, method, body) => request(path, method, body, { branchId: locationId }), {
    orderId: id,
    nameBefore,
  }).catch(passIfRefused);

const isWaiting = ({ cartId }: SaleProgress) =>
  useSentCarts.getState().givenUp.some((one) => one.cartId === cartId);

const mayBePaid = ({ giftCard, isPartPaid }: SaleProgress) => giftCard !== null || isPartPaid;

const warnOfMoney = (sale: SaleProgress) =>
  warn(
    sale,
    'La venta que vaciaste puede estar pagada',
    'Buscala en Pedidos cuando haya conexión.',
  );

/** What is known later takes the place of what was feared, which may be in front of somebody else by then. */
const warn = ({ cartId }: SaleProgress, title: string, description: string) =>
  void addToast({
    title,
    description,
    color: 'warning',
    timeout: 0,
    dedupeKey: noticeKey(cartId),
  });
