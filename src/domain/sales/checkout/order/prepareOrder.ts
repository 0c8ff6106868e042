import { isApprovalRequiredError } from '@/core/errors/approvalErrors';
import { mayPassLater } from '@/core/errors/failedWrite';
import { runMutation } from '@/core/writes/runMutation';
import { dueOf, isClosed } from '@/domain/orders/orderActions';
import { createOrderMutation } from '@/domain/orders/orderQueries';
import { orderPath } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { approvalHeaders } from '../../approvals/approvalQueries';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { unitsOf } from '../../cart/linesLeft';
import {
  findEarlierTry,
  findRepeatedOrder,
  findRepeatedTab,
} from '../../requests/findRepeatedOrder';
import { hasOthersDishes } from '../../requests/hasOthersDishes';
import { refusalOf } from '../../requests/refusal';
import { send } from '../../requests/send';
import { wasThereBefore } from '../../requests/wasThereBefore';
import { SaleProblem } from '../../SaleProblem';
import { inPlaceOfEarlier } from '../earlier-attempts/inPlaceOfEarlier';
import { leaveToAccount } from '../earlier-attempts/leaveToAccount';
import { findOnAccount } from '../given-up/leaveOnAccount';
import { knownDue } from '../payment/knownDue';
import { refuseOtherBase } from '../payment/refuseOtherTotal';
import { fetchSettled } from '../payment/settleGiftCard';
import { refuseIfPaid } from '../payment/tellThatPaid';
import { forgetSale } from '../sale-record/currentSale';
import { keepSale, noteSale } from '../sale-record/noteSale';
import { orderedAs } from '../sale-record/orderedAs';
import { isJoined, isOthersToo } from '../sale-record/standing';
import type { PlacedSale, SaleProgress } from '../sale-record/types';
import { addToFirst } from './addToFirst';
import { cartOrderDto } from './cartOrderDto';
import { discountOnAccount } from './discountOnAccount';
import { applyOrderExtras, discountOrder, type ToLower } from './orderBenefits';
import { APPROVAL_OTHER_ACTION_COPY, explainPriceApproval } from './priceApproval';
import { takeOverPrices } from './takeOverPrices';
import type { Sold } from './types';

export type PrepareOptions = {
  skipExtras?: boolean;
  joinExisting?: boolean;
  /** What the screen shares out among several tenders, before their surcharges. */
  shownBase?: number;
  /** The largest payment that it is made for. */
  payment?: number;
  /** Why that can't be made yet. */
  missing?: string | null;
  /** It was sent before, and had no answer. */
  isUnanswered?: boolean;
};

/** Makes the cart an order that can be charged. Steps that succeeded before are not sent again. */
export async function prepareOrder(
  sale: SaleProgress,
  sold: Sold,
  options: PrepareOptions,
): Promise<PlacedSale> {
  const { skipExtras, shownBase } = options;
  const order = await placeOrResume(sale, sold, options).catch((error) => {
    throw explainPriceApproval(error, skipExtras ? 'volvé a guardar' : 'reintentá el cobro');
  });
  const { id: orderId } = order;
  if (isJoined(sale)) {
    if (!skipExtras) throw await leaveToAccount(sale);
    await discountOnAccount(sale, sold, order);
    return sale as PlacedSale;
  }
  if (!sale.isPaid) {
    await discountOrder(sale, { cart: asBooked(sold.cart) }, order, skipExtras);
    if (!skipExtras) await applyOrderExtras(sale, sold, orderId).catch(explainRedemption);
  }
  const due = await knownDue(sale, orderId);
  if (shownBase !== undefined && !sale.isPaid) {
    await refuseIfPaid(sale, orderId, due);
    refuseOtherBase(sale, shownBase);
  }
  return sale as PlacedSale;
}

/**
 * With the prices that the service has just told: it refuses to take off more than the dishes cost. Another window may
 * have changed the rest of the cart meanwhile.
 */
function asBooked(cart: Sold['cart']): Sold['cart'] {
  const { items } = useActiveOrderStore.getState();
  const booked = cart.items.map((line) => {
    const { unitPrice, options } = items.find(({ localId }) => localId === line.localId) ?? line;
    return { ...line, unitPrice, options };
  });
  return { ...cart, items: booked };
}

async function placeOrResume(
  sale: SaleProgress,
  sold: Sold,
  { joinExisting: isAsked, missing, isUnanswered, skipExtras }: PrepareOptions,
): Promise<ToLower> {
  const { cart, seller, benefits } = sold;
  // Sent again as it was, the service knows it. Nothing else tells it from what a colleague has added there.
  const joinExisting = isAsked || sale.accountAt !== null;
  const { loyaltyIdentifier } = benefits;
  // An account of other guests, which this cart joins, stays on its own till.
  const tillId = isAsked ? null : seller.sessionId;
  if (sale.orderId) {
    if (sale.isPaid || isJoined(sale)) return { id: sale.orderId };
    // An answer may have been lost, and the order changed or paid since.
    return resumeOrder(sale, sale.orderId, tillId);
  }
  const dto = cartOrderDto(sale.cartId, cart, seller, { loyaltyIdentifier, joinExisting });
  const refuseUnpaid = () => {
    if (missing) throw new SaleProblem(missing);
  };
  const place = async () => {
    refuseUnpaid();
    try {
      const headers = approvalHeaders(cart.overridePriceApprovalToken);
      const order = await runMutation(createOrderMutation, { dto, headers });
      if (hasJoined(order, sale)) noteSale(sale, 'accountJoined', order.id);
      else noteSale(sale, 'orderKnown', order.id, Number(order.total));
      takeOverPrices(cart, order);
      return order;
    } catch (error) {
      const { cartId: id, tillIds } = sale;
      const findRepeated = skipExtras ? findRepeatedTab : findRepeatedOrder;
      const knownId =
        (await findRepeated(send, error, { id, order: dto, sentAt: sale.accountAt?.since })) ??
        (isUnanswered ? await findEarlierTry(send, error, { id, order: dto, tillIds }) : null);
      if (knownId === id) {
        noteSale(sale, 'accountPresumed', id);
        return { id };
      }
      if (knownId) {
        const order = await resumeOrder(sale, knownId, tillId);
        // The last lines may be a colleague's by now.
        if (!isOthersToo(sale)) takeOverPrices(cart, order);
        return order;
      }
      // It has taken the last of a dish, perhaps.
      const mayHaveTaken = isUnanswered && refusalOf(error).isAboutDish;
      if (mayHaveTaken && (await findOnAccount(sale, cart))) return { id: sale.orderId ?? id };
      // An account may have it since an earlier try, and only the service can tell: the next press asks again.
      const mayHaveJoined = isUnanswered && sale.accountAt !== null;
      if (!mayPassLater(error) && !mayHaveJoined) {
        noteSale(sale, 'orderRefused');
        keepSale(sale);
      }
      throw error;
    }
  };
  const addTo = async (earlier: SaleProgress) => {
    refuseUnpaid();
    return joinExisting ? null : addToFirst(sale, sold, earlier);
  };
  return inPlaceOfEarlier<ToLower>(sale, dto, { place, addTo, isUnanswered });
}

/**
 * Finds out what became of an order that a lost answer, or a colleague, may have moved on. `tillId` is
 * that of the drawer which gets the money, and from then on answers for the order.
 */
async function resumeOrder(
  sale: SaleProgress,
  orderId: string,
  tillId: string | null,
): Promise<PosOrder> {
  const order = await fetchSettled(sale, orderId);
  if (hasJoined(order, sale)) {
    noteSale(sale, 'accountJoined', orderId);
    return order;
  }
  noteSale(sale, 'paymentsRead', order);
  if (isClosed(order.status) && !sale.isPaid) {
    forgetSale();
    throw new SaleProblem('La orden de esta venta se anuló. Volvé a cobrar y se crea una nueva.');
  }
  noteSale(sale, 'orderKnown', orderId, dueOf(order));
  if (hasOthersDishes(order, { units: unitsOf(sale.lines) })) noteSale(sale, 'orderShared');
  const ownTillId = order.responsibleSessionId || order.sessionId;
  if (tillId === null || sale.isPaid || ownTillId === tillId) return order;
  const transfer = { targetSessionId: tillId };
  await send(orderPath(orderId, 'transfer-session'), 'PATCH', transfer).catch(passUnlessAway);
  return order;
}

const hasJoined = (order: PosOrder, sale: SaleProgress) =>
  wasThereBefore(order, { id: orderedAs(sale), isToJoin: sale.accountAt !== null });

/** A refused transfer doesn't stop the charge: it can be put right when the till is counted. */
function passUnlessAway(error: unknown) {
  if (refusalOf(error).isOutage) throw error;
}

function explainRedemption(error: unknown): never {
  if (!isApprovalRequiredError(error)) throw error;
  throw new SaleProblem(APPROVAL_OTHER_ACTION_COPY.extras);
}
