import { httpStatusOf } from '@/core/errors/httpStatus';
import { formatCLP } from '@/core/money/money';
import { runMutation } from '@/core/writes/runMutation';
import { isClosed, isPaid } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import { transitionMutation } from '@/domain/orders/orderQueries';
import type { CreatePosOrderDto, PosOrder } from '@/domain/orders/types';
import { findOrderId } from '../offline-queue/serverRecords';
import { isInQueue } from './isQueued';
import { noteSale } from './noteSale';
import { SaleProblem } from './SaleProblem';
import { earlierSales, forgetEarlier, type SaleProgress, takeFromCart } from './saleProgress';
import { fetchSettled, lookForLateGiftCard, send } from './serverOrder';
import { paidAlready } from './tellThatPaid';
import type { SentCart } from './types';

/*
 * A cart that was charged in vain, and then changed. Whatever came of that, its dishes are not sold
 * twice: what was paid after all leaves the cart, and an unpaid order gives way to the new one.
 */

/** What was charged before the cart changed has left it. The cart is another sale from now on. */
export class RestInCart extends SaleProblem {}

/** As far as the device knows without a network. */
export async function refuseIfQueued(sale: SaleProgress) {
  const [earlier] = earlierSales(sale);
  if (!earlier || !(await isInQueue(earlier.cartId))) return;
  forgetEarlier(earlier);
  takeFromCart(earlier.lines);
  throw new RestInCart(
    'El cobro anterior quedó guardado y se sube solo. En el carrito queda lo que falta cobrar.',
  );
}

/**
 * Only the customer and the cashier can know, so they are asked once. `isOther` tells whether the sale is
 * now paid by something else than what was sent last, which would be sent once more as it was.
 */
export function askForUnheardPayment(sale: SaleProgress, isOther: boolean) {
  if (isOther && sale.paymentOfflineId && !sale.giftCard) {
    noteSale(sale, 'cashierAsked');
    throw new SaleProblem(
      'Hubo otro cobro sin respuesta, y sin conexión no se puede saber si entró. Si el cliente no lo pagó, cobrá de nuevo.',
    );
  }
  const unheard = earlierSales(sale).filter(({ paymentOfflineId }) => paymentOfflineId);
  if (unheard.length === 0) return;
  for (const earlier of unheard) noteSale(earlier, 'cashierAsked');
  const paid = paidParts(unheard);
  if (paid > 0) {
    throw new SaleProblem(
      `Antes de cambiar el carrito se pagaron ${formatCLP(paid)}. Devolvelos antes de cobrar de nuevo.`,
    );
  }
  throw new SaleProblem(
    'Antes de cambiar el carrito hubo un cobro sin respuesta, y sin conexión no se puede saber si entró. Si el cliente no lo pagó, cobrá de nuevo.',
  );
}

/** What the customer is known to have given for a sale that was shared out. */
const paidParts = (sales: readonly SaleProgress[]) =>
  sales
    .flatMap(({ parts }) => parts)
    .reduce(
      (sum, { isPaid, sent }) => sum + (isPaid && sent ? sent.amount + (sent.tip ?? 0) : 0),
      0,
    );

/** No voucher tells the customer whether it has paid, and its money must not be lost to them. */
export function refuseUnheardGiftCard(sale: SaleProgress) {
  if ([sale, ...earlierSales(sale)].some(({ giftCard }) => giftCard)) throw unheardGiftCard();
}

const unheardGiftCard = () =>
  new SaleProblem(
    'Hubo un cobro con gift card sin respuesta, y sin conexión no se puede saber si entró. Cobrá de nuevo cuando vuelva la conexión.',
  );

/** What stands in the way of a paid sale without network: that people don't know, or a card's payment. */
export const whyPaidSaleWaits = (sale: SaleProgress) =>
  sale.isToldPaid ? unheardGiftCard() : paidAlready(sale);

/** `order` is what the cart is sent as now. Answers the sales whose orders may still arrive. */
export async function settleEarlierSale(sale: SaleProgress, order: CreatePosOrderDto) {
  const unheard: SaleProgress[] = [];
  for (const earlier of earlierSales(sale)) {
    await refuseIfQueued(sale);
    const orderId = earlier.orderId ?? (await findIfThere(earlier, order));
    try {
      if (orderId) {
        await giveWay(await fetchSettled(earlier, orderId), earlier.lines);
        await lookForLateGiftCard(earlier, orderId);
      } else unheard.push(earlier);
    } catch (error) {
      // Still open, it would keep its table from the new order: the next press tries again.
      if (error instanceof SaleProblem) forgetEarlier(earlier);
      throw error;
    }
    forgetEarlier(earlier);
  }
  return unheard;
}

/** An order that has arrived together with the new one gives way to it, too. */
export async function settleLateOrders(sales: readonly SaleProgress[], order: CreatePosOrderDto) {
  for (const sale of sales) {
    try {
      const orderId = await findIfThere(sale, order);
      const late = orderId && (await fetchSettled(sale, orderId));
      // The cart must not change while it is being charged.
      if (late && !isPaid(late)) await giveWay(late, sale.lines);
    } catch {
      // It stays among the open orders.
    }
  }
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

async function giveWay(order: PosOrder, lines: SentCart['lines']) {
  const paid = formatCLP(Number(order.amountPaid ?? 0));
  if (isPaid(order)) {
    takeFromCart(lines);
    throw new RestInCart(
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
