import { httpStatusOf } from '@/core/errors/httpStatus';
import { formatCLP } from '@/core/money/money';
import { isClosed, isPaid } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import type { CreatePosOrderDto, PosOrder } from '@/domain/orders/types';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { linesLeft } from '../../cart/linesLeft';
import { takeFromCart } from '../../cart/takeFromCart';
import { handOnPaid } from '../../offline-queue/kitchen/handOnTicket';
import { send } from '../../requests/send';
import { findOrderId } from '../../requests/serverRecords';
import { SaleProblem } from '../../SaleProblem';
import { cancelUnsold } from '../given-up/cancelUnsold';
import { lookForLateOrder } from '../given-up/lookForLateOrder';
import { fetchSettled, lookForLateGiftCard } from '../payment/settleGiftCard';
import { earlierSales, forgetEarlier } from '../sale-record/currentSale';
import type { SaleProgress, SentCart } from '../sale-record/types';
import { RestInCart, refuseIfQueued } from './refuseIfQueued';

/*
 * A cart that was charged in vain, and then changed. Whatever came of that, its dishes are not sold
 * twice: what was paid after all, or in part, leaves the cart, and an unpaid order gives way to the new one.
 */

/** `order` is what the cart is sent as now, and `place` sends it. */
export async function inPlaceOfEarlier<Placed>(
  sale: SaleProgress,
  order: CreatePosOrderDto,
  place: () => Promise<Placed>,
): Promise<Placed> {
  const unanswered = await settleEarlierSales(sale, order);
  const placed = await place();
  await settleLateOrders(unanswered, order);
  return placed;
}

/**
 * Answers the sales whose orders may still arrive: they stay on record until the new order is there, because that one
 * may fail, too.
 */
async function settleEarlierSales(sale: SaleProgress, order: CreatePosOrderDto) {
  const unanswered: SaleProgress[] = [];
  for (const earlier of earlierSales(sale)) {
    await refuseIfQueued(sale);
    const orderId = earlier.orderId ?? (await findIfThere(earlier, order));
    if (!orderId) {
      unanswered.push(earlier);
      continue;
    }
    try {
      await giveWay(await fetchSettled(earlier, orderId), earlier);
      await lookForLateGiftCard(earlier, orderId);
    } catch (error) {
      // After an outage it stays on record, or its open order would occupy the table for good.
      if (error instanceof SaleProblem) forgetEarlier(earlier);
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
    // Where that fails, the order stays among the open ones, where people can cancel it.
    const isThere = await giveWayIfThere(sale, order).catch(() => true);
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
  // Earlier versions of the app did not keep the tills.
  const places = tillIds.length > 0 ? tillIds : [order.sessionId];
  return findOrderId(send, { id, order: sentAs, tillIds: places }).catch((error) => {
    if (httpStatusOf(error) !== 404) throw error;
    return null;
  });
}

/** Whether none of it was taken out of the cart since it was sent. */
const areInCart = (lines: SentCart['lines']) =>
  linesLeft(lines, useActiveOrderStore.getState().items).length === 0;

/** What was sold before leaves the cart. Answers what the cashier has to know of the rest. */
function takeOut({ lines, hasDiscount }: SaleProgress): string {
  const { discount } = useActiveOrderStore.getState();
  takeFromCart(lines);
  const isEmpty = useActiveOrderStore.getState().items.length === 0;
  const rest = [
    discount && !hasDiscount && ' Quedó sin el descuento.',
    !isEmpty && ' En el carrito queda solo lo demás.',
  ];
  return rest.filter(Boolean).join('');
}

async function giveWay(order: PosOrder, earlier: SaleProgress) {
  const paid = formatCLP(Number(order.amountPaid ?? 0));
  if (isPaid(order)) {
    await handOnPaid(order, earlier.cartId);
    throw new RestInCart(`El cobro anterior sí entró: ${paid}.${takeOut(earlier)}`);
  }
  if (isClosed(order.status)) return;
  if (Number(order.amountPaid) > 0) {
    if (areInCart(earlier.lines)) {
      throw new RestInCart(
        `De la orden ${orderLabel(order)} ya se pagaron ${paid}: cobrá lo que le falta en Pedidos.${takeOut(earlier)}`,
      );
    }
    throw new SaleProblem(
      `Antes de cambiar el carrito se pagaron ${paid}, que quedaron en la orden ${orderLabel(order)}. Devolvelos ahí antes de cobrar de nuevo.`,
    );
  }
  // A colleague has gone on with the order, and it is theirs now.
  if (order.items.length !== earlier.lines.length) return;
  await cancelUnsold(order, 'El carrito cambió antes de pagar');
}
