/*
 * Saves the cart as a pickup or a delivery and, when that fails, finds out whether an order exists
 * all the same. `createAwaitedOrder` notes the sale as sent, then `createOrFind` sends it and, on
 * an error, looks for an earlier order. `checkEarlier` either answers that order or throws an
 * explanation of what to do next. The sale record ties the attempts together, so it has to last
 * from one press to the next.
 */
import { queryClient } from '@/core/cache/queryClient';
import { isServiceDown, leaveOpen, mayBeDone } from '@/core/errors/failedWrite';
import { formatCLP } from '@/core/money/money';
import { hasPermission } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { knownBranchSettings } from '@/domain/branches/branchQueries';
import { courierTripOf } from '@/domain/orders/couriers/courierTripOf';
import { dueOf, isClosed, isPaid } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import { createDeliveryOrder, createPickupOrder, fetchOrderById } from '@/domain/orders/ordersApi';
import type { CreatePosOrderDto, PosOrder } from '@/domain/orders/types';
import { approvalHeaders } from '@/domain/sales/approvals/approvalQueries';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { unitsOf } from '@/domain/sales/cart/linesLeft';
import { inPlaceOfEarlier } from '@/domain/sales/checkout/earlier-attempts/inPlaceOfEarlier';
import { explainPriceApproval } from '@/domain/sales/checkout/order/priceApproval';
import { takeOverPrices } from '@/domain/sales/checkout/order/takeOverPrices';
import { paidAlready } from '@/domain/sales/checkout/payment/tellThatPaid';
import { currentSale, forgetSale } from '@/domain/sales/checkout/sale-record/currentSale';
import { noteSale } from '@/domain/sales/checkout/sale-record/noteSale';
import { rememberSent } from '@/domain/sales/checkout/sale-record/storeBeforeSending';
import { checkService, isOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { findRepeatedOrder } from '@/domain/sales/requests/findRepeatedOrder';
import { hasOthersDishes } from '@/domain/sales/requests/hasOthersDishes';
import { send } from '@/domain/sales/requests/send';
import { findOrderId } from '@/domain/sales/requests/serverRecords';
import { SaleProblem } from '@/domain/sales/SaleProblem';

/** A pickup or a delivery, in place of what the cart was sent as before. */
export async function createAwaitedOrder(
  order: CreatePosOrderDto,
  headers: Record<string, string> | undefined = approvalHeaders(
    useActiveOrderStore.getState().overridePriceApprovalToken,
  ),
): Promise<PosOrder> {
  const sale = currentSale();
  const place = async () => {
    // This has to be finished before the request goes out. If the answer gets lost, the record is
    // what a later attempt can go by.
    await rememberSent(sale);
    const saved = await createOrFind(order, headers);
    // The last lines may be a colleague's by now.
    const isOwn = !hasOthersDishes(saved, { units: unitsOf(sale.lines) });
    // Where the saved order has other people's dishes, the cart keeps its own prices; the order is
    // answered either way.
    if (isOwn) takeOverPrices(useActiveOrderStore.getState(), saved);
    return saved;
  };
  return inPlaceOfEarlier(sale, order, { place });
}

/** An attempt whose answer got lost has made the order all the same: then that one is answered. */
async function createOrFind(order: CreatePosOrderDto, headers?: Record<string, string>) {
  const create = order.diningMode === 'DELIVERY' ? createDeliveryOrder : createPickupOrder;
  try {
    return await create(order, headers);
  } catch (error) {
    // `findEarlier` asks `isOnline()` before it searches by the sale's ids, so the service is
    // checked first.
    if (isServiceDown(error)) await checkService();
    // A search that fails counts as nothing found. People then hear why the save failed, not why
    // the search did.
    const earlier = await findEarlier(error, order).catch(() => null);
    if (!earlier) {
      // Saved again, the server knows it by its id.
      leaveOpen(error);
      throw waitsForManager(order) ? error : explainPriceApproval(error, 'volvé a guardar');
    }
    // Not covered by the catch above, so what `checkEarlier` throws reaches the caller.
    return checkEarlier(earlier, order);
  }
}

/** Whether an approval is missing for the pickup itself. Whoever gives that vouches for its prices, too. */
function waitsForManager({ diningMode, items }: CreatePosOrderDto) {
  if (diningMode === 'DELIVERY') return false;
  // With no open price in the order, there is none to approve and the error goes out as it is. As
  // soon as one item has such a price, the settings and the user's permission decide.
  if (items.every(({ openPrice }) => openPrice === undefined)) return true;
  const { permissions, activeBranchId } = useCurrentUserStore.getState();
  const settings = knownBranchSettings(queryClient, activeBranchId);
  // Settings that aren't known make the answer below false, and the error is then explained as one
  // about prices.
  const mayApprove = hasPermission(permissions, 'ONLINE_ORDER_APPROVE', activeBranchId);
  // A pickup needs a manager where web orders do.
  return settings?.onlineOrderConfirmMode === 'MANUAL_MANAGER' && !mayApprove;
}

async function findEarlier(error: unknown, order: CreatePosOrderDto): Promise<PosOrder | null> {
  const { cartId: id, tillIds } = currentSale();
  const repeatedId = await findRepeatedOrder(send, error, { id, order });
  if (repeatedId) return fetchOrderById(repeatedId);
  // Searching by ids makes sense only if the request may have got through and there is a network
  // to ask over.
  if (!mayBeDone(error) || !isOnline()) return null;
  return fetchOrderById(await findOrderId(send, { id, order, tillIds }));
}

/** The next press knows of the order, and replaces it. */
function inTheWay(order: PosOrder): SaleProblem {
  // A missing amount counts as 0. Once anything is paid, the order isn't noted for replacement:
  // with 5000 paid, people are told to charge the rest or save it as an account.
  const paid = Number(order.amountPaid ?? 0);
  if (paid > 0) {
    return new SaleProblem(
      `De esta venta ya se pagaron ${formatCLP(paid)}: cobrá lo que falta, o guardala como cuenta.`,
    );
  }
  // Noted before people are told to save again, since the next press relies on this note.
  noteSale(currentSale(), 'orderKnown', order.id, dueOf(order));
  return new SaleProblem(
    isAwaited(order)
      ? `${savedAs(order)} Guardá de nuevo para reemplazarlo.`
      : `El cobro anterior dejó esta venta abierta como ${orderLabel(order)}. Guardá de nuevo para reemplazarla.`,
  );
}

function savedAs(order: PosOrder) {
  const { deliveryAddress, deliveryFee } = order;
  // The fee is told only along with an address: an address and a fee of 2000 give "(address, envío
  // $2.000)", a fee alone gives nothing.
  const fee = deliveryFee ? `, envío ${formatCLP(deliveryFee)}` : '';
  const details = deliveryAddress ? ` (${deliveryAddress}${fee})` : '';
  return `Este pedido ya está guardado como ${orderLabel(order)}, con otros datos de entrega${details}.`;
}

const isAwaited = ({ status }: PosOrder) =>
  status === 'AWAITING_PICKUP' || status === 'AWAITING_DELIVERY';

function isSentAs(
  earlier: PosOrder,
  { diningMode, deliveryAddress, deliveryFee = 0 }: CreatePosOrderDto,
) {
  // The status has to be the one this kind of order waits in, so a pickup never passes for a
  // delivery. A null address equals one that wasn't sent. A fee the service leaves out is taken as
  // the one sent: undefined against 2000 compares 2000 with 2000.
  const status = diningMode === 'DELIVERY' ? 'AWAITING_DELIVERY' : 'AWAITING_PICKUP';
  return (
    earlier.status === status &&
    (earlier.deliveryAddress ?? undefined) === deliveryAddress &&
    // Not every service tells it.
    Number(earlier.deliveryFee ?? deliveryFee) === deliveryFee
  );
}

async function checkEarlier(earlier: PosOrder, order: CreatePosOrderDto) {
  // Closed but not completed means cancelled. The sale is forgotten before the error is thrown, so
  // the next press starts afresh instead of finding this order again.
  if (isClosed(earlier.status) && earlier.status !== 'COMPLETED') {
    forgetSale();
    throw new SaleProblem(
      `Este pedido ya se había guardado como ${orderLabel(earlier)} y se anuló. Guardá de nuevo para crear otro.`,
    );
  }
  // The same delivery details mean that the lost attempt did what was asked, so its order is
  // answered like a new one. This goes before the checks below, which are for orders that differ.
  if (isSentAs(earlier, order)) return earlier;
  if (isPaid(earlier)) throw paidAlready(currentSale());
  // An order that a courier has never gets to `inTheWay`, so it isn't noted and the next press
  // isn't told to replace it.
  if (await courierTripOf(earlier)) {
    throw new SaleProblem(
      `${savedAs(earlier)} Ya lo tiene un repartidor: revisalo en Tickets; si no sirve, anulalo ahí y guardá de nuevo.`,
    );
  }
  throw inTheWay(earlier);
}
