/*
 * Turns the cart into a pickup or delivery order that is paid later, and takes care not to create
 * it twice. Assembling settles which sale record applies, and creation reads that record again
 * through currentSale. The discount comes last, since it needs the id of the created order. When
 * creation fails, the code looks for an order that an earlier attempt made, and either answers
 * with it or throws a SaleProblem that says what to do next. The cart store and the sale record
 * are the state that these steps share.
 */
import { queryClient } from '@/core/cache/queryClient';
import { isServiceDown, leaveOpen, mayBeDone } from '@/core/errors/failedWrite';
import { formatCLP } from '@/core/money/money';
import { hasPermission } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { knownBranchSettings } from '@/domain/branches/branchQueries';
import { dueOf, isClosed, isPaid } from '@/domain/orders/orderActions';
import { orderLabel } from '@/domain/orders/orderLabels';
import { createDeliveryOrder, createPickupOrder, fetchOrderById } from '@/domain/orders/ordersApi';
import type { CreatePosOrderDto, PosOrder } from '@/domain/orders/types';
import { approvalHeaders } from '@/domain/sales/approvals/approvalQueries';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { EMPTY_CART } from '@/domain/sales/cart/storedCart';
import { accountSearched } from '@/domain/sales/cart/useLoyaltyAutoIdentifier';
import { discountProblem } from '@/domain/sales/checkout/begin/discountProblem';
import { findSeller } from '@/domain/sales/checkout/begin/findSeller';
import {
  settleEarlierSales,
  settleLateOrders,
} from '@/domain/sales/checkout/earlier-attempts/settleEarlierSales';
import { needService } from '@/domain/sales/checkout/offline/needService';
import { cartOrderDto, type Delivery } from '@/domain/sales/checkout/order/cartOrderDto';
import { discountOrder } from '@/domain/sales/checkout/order/orderBenefits';
import { explainPriceApproval } from '@/domain/sales/checkout/order/priceApproval';
import { takeOverPrices } from '@/domain/sales/checkout/order/takeOverPrices';
import { paidAlready } from '@/domain/sales/checkout/payment/tellThatPaid';
import { currentSale, forgetSale, saleAt } from '@/domain/sales/checkout/sale-record/currentSale';
import { noteSale } from '@/domain/sales/checkout/sale-record/noteSale';
import { rememberSent } from '@/domain/sales/checkout/sale-record/storeBeforeSending';
import type { SaleProgress } from '@/domain/sales/checkout/sale-record/types';
import type { PosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { pricedInTime } from '@/domain/sales/discounts/pricedInTime';
import { withPromotions } from '@/domain/sales/discounts/withPromotions';
import { checkService, isOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { refusalOf } from '@/domain/sales/requests/refusal';
import { send } from '@/domain/sales/requests/send';
import { findOrderId } from '@/domain/sales/requests/serverRecords';
import { SaleProblem } from '@/domain/sales/SaleProblem';

/** The cart as an order that is paid when the customer gets it. Without delivery, it is picked up. */
export async function assembleSavedOrder(
  { saleOnScreen }: Pick<PosCheckout, 'saleOnScreen'>,
  delivery?: Delivery,
): Promise<CreatePosOrderDto> {
  // For a pickup `delivery` is undefined, which is not '' and passes. An address of blanks alone
  // trims to '' and is refused before anything is awaited.
  if (delivery?.address.trim() === '') throw new SaleProblem('Ingresá la dirección de entrega.');
  await needService('Necesitás conexión para crear un encargo o delivery.');
  await accountSearched();
  const seller = findSeller();
  // Drops a record whose order is known but has no payment, then reads again for what follows it.
  // A sale that is paid or partly paid is kept, because its money belongs to that order.
  const takeUp = () => {
    const sale = saleAt(seller);
    if (!isOpenAccount(sale)) return sale;
    forgetSale();
    return saleAt(seller);
  };
  const problem = discountProblem(takeUp());
  if (problem) throw new SaleProblem(problem);
  // The same callback goes to saleOnScreen, so either way the sale used here has had an open
  // account dropped first.
  const sale = saleOnScreen(takeUp) ?? takeUp();
  const cart = useActiveOrderStore.getState();
  const diningMode = delivery ? 'DELIVERY' : 'TAKEAWAY';
  // The empty cart's place overrides the cart's own, so a table chosen earlier doesn't end up on
  // an order that is picked up or delivered.
  const { place } = EMPTY_CART;
  const loyaltyIdentifier = sale.createdWith?.loyaltyIdentifier;
  const extras = { delivery, loyaltyIdentifier };
  return cartOrderDto(sale.cartId, { ...cart, place, diningMode }, seller, extras);
}

/** A charge that failed has left an order that can't wait for its pickup. It gives way to the new one. */
const isOpenAccount = ({ orderId, isPaid, isPartPaid }: SaleProgress) =>
  orderId !== null && !isPaid && !isPartPaid;

/**
 * The order of steps matters: earlier sales are settled first, the sale is remembered as sent
 * before the request leaves, and only then is the order created. What the first step left
 * unanswered is settled once creation has succeeded; if creation throws, that last step is not
 * reached. Headers passed in replace the approval token of the cart.
 */
export async function createSavedOrder(
  order: CreatePosOrderDto,
  headers: Record<string, string> | undefined = approvalHeaders(
    useActiveOrderStore.getState().overridePriceApprovalToken,
  ),
): Promise<PosOrder> {
  const sale = currentSale();
  const unanswered = await settleEarlierSales(sale, order);
  await rememberSent(sale);
  const saved = await createOnce(order, headers);
  await settleLateOrders(unanswered, order);
  return saved;
}

/** An attempt whose answer got lost has made the order all the same: then that one is answered. */
async function createOnce(order: CreatePosOrderDto, headers?: Record<string, string>) {
  const create = order.diningMode === 'DELIVERY' ? createDeliveryOrder : createPickupOrder;
  try {
    const saved = await create(order, headers);
    takeOverPrices(useActiveOrderStore.getState(), saved);
    return saved;
  } catch (error) {
    // Awaited before the lookup, because findEarlier asks isOnline() and gives up when there is no
    // connection.
    if (isServiceDown(error)) await checkService();
    // A lookup that fails counts as finding nothing, so what the caller gets to see is the failure
    // of the creation and not that of the search.
    const earlier = await findEarlier(error, order).catch(() => null);
    if (!earlier) {
      // Saved again, the server knows it by its id.
      leaveOpen(error);
      throw waitsForManager(order) ? error : explainPriceApproval(error, 'volvé a guardar');
    }
    return checkEarlier(earlier, order);
  }
}

/** Whether an approval is missing for the pickup itself. Whoever gives that vouches for its prices, too. */
function waitsForManager({ diningMode, items }: CreatePosOrderDto) {
  // Decides how a failed creation is reported: true passes the error on as it is, false has it
  // explained as a matter of prices. Deliveries are always false.
  if (diningMode === 'DELIVERY') return false;
  // Without a typed price in any line, an approval can't be about prices. An order without lines
  // counts as such, too, since `every` holds for an empty list.
  if (items.every(({ openPrice }) => openPrice === undefined)) return true;
  // With typed prices it depends on the branch and the user. Under MANUAL_MANAGER, somebody
  // without the permission gets true and somebody with it false; settings that aren't known yet
  // also give false.
  const { permissions, activeBranchId } = useCurrentUserStore.getState();
  const settings = knownBranchSettings(queryClient, activeBranchId);
  const mayApprove = hasPermission(permissions, 'ONLINE_ORDER_APPROVE', activeBranchId);
  // A pickup needs a manager where web orders do.
  return settings?.onlineOrderConfirmMode === 'MANUAL_MANAGER' && !mayApprove;
}

/**
 * Takes the cart's discount off the order, which may need a manager, and the promotions in force. Answers what
 * it comes to, which the customer gets on paper.
 */
export async function discountSavedOrder(saved: PosOrder): Promise<PosOrder> {
  const cart = useActiveOrderStore.getState();
  // A failure here reaches the caller, with the order already created but not discounted.
  if (cart.discount) await discountOrder(currentSale(), { cart }, saved.id);
  // `saved` dates from before the discount, so its totals no longer hold and the order is read
  // again.
  const order = cart.discount ? await fetchOrderById(saved.id) : saved;
  // Promotions are optional: if they can't be priced, the order is answered without them and the
  // save goes on.
  return pricedInTime(withPromotions(order, [])).catch(() => order);
}

/**
 * Null means that no earlier order is known, and createOnce then throws the original error. A
 * definite refusal ends here without a request; only a duplicate id or a failure that may have
 * gone through is worth a search.
 */
async function findEarlier(error: unknown, order: CreatePosOrderDto): Promise<PosOrder | null> {
  const { conflict, orderId } = refusalOf(error);
  if (conflict !== 'ORDER_DUPLICATE_OFFLINE_ID' && !mayBeDone(error)) return null;
  if (!isOnline()) return null;
  const { cartId: id, tillIds } = currentSale();
  // A refusal that names the order spares the search by cart id and till ids.
  return fetchOrderById(orderId ?? (await findOrderId(send, { id, order, tillIds })));
}

/** The next press knows of the order, and replaces it. */
function leftByCharge(order: PosOrder): SaleProblem {
  // Returns the problem for the caller to throw. Any amount paid, say 5000 of 12000, rules out a
  // replacement, so the sale has to be charged to its end or kept as an account.
  const paid = Number(order.amountPaid ?? 0);
  if (paid > 0) {
    return new SaleProblem(
      `De esta venta ya se pagaron ${formatCLP(paid)}: cobrá lo que falta, o guardala como cuenta.`,
    );
  }
  // Puts the order's id on the sale's record, where isOpenAccount looks for it when the next save
  // is assembled.
  noteSale(currentSale(), 'orderKnown', order.id, dueOf(order));
  return new SaleProblem(
    `El cobro anterior dejó esta venta abierta como ${orderLabel(order)}. Guardá de nuevo para reemplazarla.`,
  );
}

const isAwaited = ({ status }: PosOrder) =>
  status === 'AWAITING_PICKUP' || status === 'AWAITING_DELIVERY';

/**
 * The order of the checks decides the message. An order closed without being completed was
 * cancelled; one that matches is the answer to this save; then come paid orders, those that a
 * charge left open, and last those awaited with other details. Saving to a second address while
 * the first order still awaits delivery ends in the last message.
 */
function checkEarlier(earlier: PosOrder, { diningMode, deliveryAddress }: CreatePosOrderDto) {
  if (isClosed(earlier.status) && earlier.status !== 'COMPLETED') {
    // Without this the next press would meet the cancelled order again under the same sale.
    forgetSale();
    throw new SaleProblem(
      `Este pedido ya se había guardado como ${orderLabel(earlier)} y se anuló. Guardá de nuevo para crear otro.`,
    );
  }
  const status = diningMode === 'DELIVERY' ? 'AWAITING_DELIVERY' : 'AWAITING_PICKUP';
  // A pickup has no address: null from the service becomes undefined, to equal the missing field
  // of the new order.
  const isTheSame =
    earlier.status === status && (earlier.deliveryAddress ?? undefined) === deliveryAddress;
  if (isTheSame) return earlier;
  // A COMPLETED order passes the first check and can't match an awaited status, so a paid one is
  // reported here.
  if (isPaid(earlier)) throw paidAlready(currentSale());
  if (!isAwaited(earlier)) throw leftByCharge(earlier);
  throw new SaleProblem(
    `Este pedido ya está guardado como ${orderLabel(earlier)}, con otros datos de entrega. Revisalo en Tickets; si no sirve, anulalo ahí y guardá de nuevo.`,
  );
}
