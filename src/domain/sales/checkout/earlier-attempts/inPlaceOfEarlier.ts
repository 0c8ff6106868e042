import { httpStatusOf } from '@/core/errors/httpStatus';
import { formatCLP } from '@/core/money/money';
import { isElsewhere } from '@/core/session/useIsElsewhere';
import { courierTripOf } from '@/domain/orders/couriers/courierTripOf';
import { dueOf, isClosed, isPaid } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import type { CreatePosOrderDto, PosOrder } from '@/domain/orders/types';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { dishesOfCart } from '../../cart/dishesOfCart';
import { linesLeft, linesSent, unitsOf } from '../../cart/linesLeft';
import { handOnOrder } from '../../offline-queue/kitchen/handOnTicket';
import { hasDishes, hasOnlyDishes } from '../../requests/hasDishes';
import { hasOthersDishes } from '../../requests/hasOthersDishes';
import { send } from '../../requests/send';
import { findOrderId } from '../../requests/serverRecords';
import { wasThereBefore } from '../../requests/wasThereBefore';
import { SaleProblem } from '../../SaleProblem';
import { cancelUnsold, tellStillOpen, tellWithCourier } from '../given-up/cancelUnsold';
import { warnOfJoined } from '../given-up/joinedAccount';
import { isUnsettled, lookForLateOrder } from '../given-up/lookForLateOrder';
import { fetchSettled, lookForLateGiftCard } from '../payment/settleGiftCard';
import { addedLineIds } from '../sale-record/addedLineIds';
import { earlierSales, forgetEarlier } from '../sale-record/currentSale';
import { noteSale } from '../sale-record/noteSale';
import { orderedAs } from '../sale-record/orderedAs';
import { isJoined } from '../sale-record/standing';
import type { SaleProgress, SentCart } from '../sale-record/types';
import { joinAgain } from './joinAgain';
import { leaveEarlierToAccount, leaveToColleague } from './leaveToAccount';
import { RestInCart, refuseIfQueued } from './refuseIfQueued';
import { takeOut } from './takeOut';

/*
 * A cart that was charged in vain, and then changed. Whatever came of that, its dishes are not sold
 * twice: what was paid after all, or in part, leaves the cart, and so does what a colleague has gone on with.
 * Any other unpaid order gives way to the new one, unless a courier has it.
 */

/** Its order stays on record: the next press makes another one only once somebody has cancelled this. */
class WithCourier extends SaleProblem {}

type Ways<Placed> = {
  place: () => Promise<Placed>;
  /** Where an earlier order can't be cancelled, this may make it the order of the cart, with what was added since. */
  addTo?: (earlier: SaleProgress) => Promise<Placed | null>;
  /** The cart was sent before as it is, and nobody answered. */
  isUnanswered?: boolean;
};

/** `order` is what the cart is sent as now. */
export async function inPlaceOfEarlier<Placed>(
  sale: SaleProgress,
  order: CreatePosOrderDto,
  { place, addTo, isUnanswered = false }: Ways<Placed>,
): Promise<Placed> {
  let first: Placed | null = null;
  async function addToFirst(earlier: SaleProgress) {
    if (first) return false;
    first = (await addTo?.(earlier)) ?? null;
    return first !== null;
  }
  const unanswered = await settleEarlierSales(sale, order, { addToFirst, isUnanswered });
  const placed = first ?? (await place());
  await settleLateOrders(unanswered, order);
  return placed;
}

type AddToFirst = {
  addToFirst: (earlier: SaleProgress) => Promise<boolean>;
  isUnanswered: boolean;
};

/**
 * Answers the sales whose orders may still arrive: they stay on record until the new order is there, because that one
 * may fail, too.
 */
async function settleEarlierSales(
  sale: SaleProgress,
  order: CreatePosOrderDto,
  { addToFirst, isUnanswered }: AddToFirst,
) {
  const unanswered: SaleProgress[] = [];
  for (const earlier of earlierSales(sale)) {
    await refuseIfQueued(sale);
    const orderId = earlier.orderId ?? (await findIfThere(earlier, order));
    if (!orderId) await joinAgain(earlier, order);
    if (isJoined(earlier)) {
      await leaveEarlierToAccount(earlier);
      continue;
    }
    if (!orderId) {
      unanswered.push(earlier);
      continue;
    }
    try {
      const mayHaveGrown = isUnanswered || unanswered.length > 0;
      const first = await fetchSettled(earlier, orderId);
      await giveWay(first, earlier, { mayHaveGrown, grow: () => addToFirst(earlier) });
      await lookForLateGiftCard(earlier, orderId);
    } catch (error) {
      // After an outage it stays on record, or its open order would occupy the table for good.
      const isOver = error instanceof SaleProblem && !(error instanceof WithCourier);
      if (isOver) forgetEarlier(earlier);
      throw error;
    }
    forgetEarlier(earlier);
  }
  return unanswered;
}

/** An order that has arrived together with the new one gives way to it, too, and so does a later one. */
async function settleLateOrders(sales: readonly SaleProgress[], order: CreatePosOrderDto) {
  for (const sale of sales) {
    forgetEarlier(sale);
    if (sale.accountAt) warnOfJoined(sale);
    // Where that is refused, the order stays among the open ones, where people can cancel it.
    const isThere = await giveWayIfThere(sale, order).catch((error) => !isUnsettled(error));
    if (!isThere) lookForLateOrder(sale, () => giveWayIfThere(sale, order));
  }
}

/** Answers whether the server has the order by now. */
async function giveWayIfThere(sale: SaleProgress, order: CreatePosOrderDto): Promise<boolean> {
  const orderId = await findIfThere(sale, order);
  const late = orderId && (await fetchSettled(sale, orderId));
  // The cart must not change while it is being charged.
  if (late && !Number(late.amountPaid)) await giveWay(late, sale);
  return Boolean(late);
}

function findIfThere(earlier: SaleProgress, order: CreatePosOrderDto) {
  const { cartId: id, locationId, tillIds } = earlier;
  const sentAs = { ...order, locationId: locationId ?? order.locationId };
  // A record that couldn't be read in full names no tills.
  const places = tillIds.length > 0 ? tillIds : [order.sessionId];
  return findOrderId(send, { id, order: sentAs, tillIds: places }).catch((error) => {
    if (httpStatusOf(error) !== 404) throw error;
    return null;
  });
}

/** Whether none of it was taken out of the cart since it was sent. */
const areInCart = (lines: SentCart['lines']) =>
  linesLeft(lines, useActiveOrderStore.getState().items).length === 0;

/** Those that a colleague has added have a ticket of their own. */
function withOwnDishes(order: PosOrder, { cartId, lines }: SaleProgress) {
  const cart = useActiveOrderStore.getState();
  const { items } = dishesOfCart(cart, linesSent(cart.items, lines), cartId);
  return { ...order, items };
}

type Growth = {
  /** It may have got what was added already, and nobody heard of that. */
  mayHaveGrown: boolean;
  /** Answers whether it has become the order of the cart. */
  grow: () => Promise<boolean>;
};

/**
 * Without `growth`, the cart is on its way as another order already.
 *
 * The customer is about to pay. So it asks first whether this order is paid, closed or not: its dishes leave the cart
 * before anybody pays for them again. One that was called off is in nobody's way, and what is left of its money is no
 * matter of this charge. `cancel` (`giveUpSale.ts`) and `cancelReplaced` (`sendSale.ts`) ask the same in another order.
 */
async function giveWay(order: PosOrder, earlier: SaleProgress, growth?: Growth) {
  // Where the cart was to be a pickup meanwhile, its order was found without a look at whose account that is.
  if (wasThereBefore(order, { id: orderedAs(earlier), isToJoin: false })) {
    noteSale(earlier, 'accountJoined', order.id);
    return leaveEarlierToAccount(earlier);
  }
  const paid = formatCLP(Number(order.amountPaid ?? 0));
  if (isPaid(order)) {
    await handOnOrder(order, earlier.cartId);
    throw new RestInCart(`El cobro anterior sí entró: ${paid}.${takeOut(earlier, order)}`);
  }
  if (isClosed(order.status)) return;
  if (Number(order.amountPaid) > 0) {
    if (areInCart(earlier.lines)) {
      await handOnOrder(withOwnDishes(order, earlier), earlier.cartId);
      throw new RestInCart(
        `De la orden ${orderLabel(order)} ya se pagaron ${paid}: cobrá lo que le falta en Pedidos.${takeOut(earlier, order)}`,
      );
    }
    throw new SaleProblem(
      `Antes de cambiar el carrito se pagaron ${paid}, que quedaron en la orden ${orderLabel(order)}. Devolvelos ahí antes de cobrar de nuevo.`,
    );
  }
  if (isOthers(order, earlier, growth?.mayHaveGrown)) {
    if (growth && hasSent(order, earlier)) throw await leaveToColleague(earlier, order);
    return tellStillOpen(order, DOUBLED);
  }
  // Its answer may have got lost.
  if (!earlier.orderId) noteSale(earlier, 'orderKnown', order.id, dueOf(order));
  // What is added to its order now doesn't reach the courier, either.
  if (await courierTripOf(order)) {
    // Nobody can call it off in the branch that sells the cart now.
    if (!growth || isElsewhere(order.locationId)) return tellWithCourier(order);
    throw new WithCourier(
      `La orden ${orderLabel(order)} ya la tiene un repartidor: revisala en Pedidos. Si no sirve, anulala ahí y tocá de nuevo.`,
    );
  }
  const hasGrown = unitsOf(order.items) !== unitsOf(earlier.lines);
  if (hasGrown && (await growth?.grow())) return;
  const orElse = hasGrown ? undefined : growth?.grow;
  await cancelUnsold(order, 'El carrito cambió antes de pagar', orElse);
}

const DOUBLED =
  'Otra persona le cambió productos. Los del carrito quedan también en otra orden: revisá que no se cobren dos veces.';

function isOthers(order: PosOrder, earlier: SaleProgress, mayHaveGrown = false): boolean {
  const { items } = useActiveOrderStore.getState();
  const sent = { units: unitsOf(earlier.lines), addedIds: addedLineIds(earlier) };
  if (!hasOthersDishes(order, sent)) return false;
  // Some services don't tell as what a line was sent.
  const isNameless = order.items.every(({ offlineId }) => !offlineId);
  return !(mayHaveGrown && isNameless && hasOnlyDishes(order, items));
}

/** Whether it has all that the cart still holds of what it was sent with. */
const hasSent = (order: PosOrder, { lines }: SaleProgress) =>
  hasDishes(order, linesSent(useActiveOrderStore.getState().items, lines));
