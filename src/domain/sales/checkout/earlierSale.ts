import { httpStatusOf } from '@/core/errors/httpStatus';
import { formatCLP } from '@/core/money/money';
import { runMutation } from '@/core/writes/runMutation';
import { isClosed } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import { transitionMutation } from '@/domain/orders/orderQueries';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { CreatePosOrderDto, PosOrder } from '@/domain/orders/types';
import { findOrderId } from '../offline-queue/serverRecords';
import { isInQueue } from './isQueued';
import { SaleProblem } from './SaleProblem';
import { earlierSales, type SaleProgress, takeFromCart } from './saleProgress';
import type { SentCart } from './sentCarts';
import { isPaid, send } from './serverOrder';

/*
 * A cart that was charged in vain, and then changed. Whatever came of that, its dishes are not sold
 * twice: what was paid after all leaves the cart, and an unpaid order gives way to the new one.
 */

/** As far as the device knows without a network. */
export async function refuseIfQueued(sale: SaleProgress) {
  const { earlier } = sale;
  if (!earlier || !(await isInQueue(earlier.cartId))) return;
  sale.earlier = earlier.earlier;
  takeFromCart(earlier.lines);
  throw new SaleProblem(
    'El cobro anterior quedó guardado y se sube solo. En el carrito queda lo que falta cobrar.',
  );
}

/** Only the customer and the cashier can know, so they are asked once. */
export function askForUnheardPayment(sale: SaleProgress) {
  const unheard = earlierSales(sale).filter(({ paymentOfflineId }) => paymentOfflineId);
  if (unheard.length === 0) return;
  for (const earlier of unheard) earlier.paymentOfflineId = null;
  throw new SaleProblem(
    'Antes de cambiar el carrito hubo un cobro sin respuesta, y sin conexión no se puede saber si entró. Si el cliente no lo pagó, cobrá de nuevo.',
  );
}

/** `order` is what the cart is sent as now. */
export async function settleEarlierSale(sale: SaleProgress, order: CreatePosOrderDto) {
  while (sale.earlier) {
    await refuseIfQueued(sale);
    const unsettled: SaleProgress = sale.earlier;
    const { cartId, orderId, lines, earlier } = unsettled;
    const knownId = orderId ?? (await findIfThere(cartId, order));
    const known = knownId && (await fetchOrderById(knownId));
    sale.earlier = earlier;
    if (!known) continue;
    try {
      await giveWay(known, lines);
    } catch (error) {
      // Still open, it would keep its table from the new order: the next press tries again.
      if (!(error instanceof SaleProblem)) sale.earlier = unsettled;
      throw error;
    }
  }
}

const findIfThere = (id: string, order: CreatePosOrderDto) =>
  findOrderId(send, { id, order }).catch((error) => {
    if (httpStatusOf(error) !== 404) throw error;
    return null;
  });

async function giveWay(order: PosOrder, lines: SentCart['lines']) {
  const paid = formatCLP(Number(order.amountPaid ?? 0));
  if (isPaid(order)) {
    takeFromCart(lines);
    throw new SaleProblem(
      `El cobro anterior sí entró: ${paid}. En el carrito queda lo que falta cobrar.`,
    );
  }
  if (isClosed(order.status)) return;
  if (Number(order.amountPaid) > 0) {
    throw new SaleProblem(
      `Antes de cambiar el carrito se pagaron ${paid}, que quedaron en la orden ${orderLabel(order)}. Devolvelos ahí antes de cobrar de nuevo.`,
    );
  }
  // Otherwise a colleague has gone on with it.
  if (order.items.length !== lines.length) return;
  const reason = 'El carrito cambió antes de pagar';
  try {
    await runMutation(transitionMutation, { id: order.id, action: 'cancel', reason });
  } catch (error) {
    const status = Number(httpStatusOf(error) ?? 0);
    const isRefused = status >= 400 && status < 500;
    if (!isRefused) throw error;
  }
}
