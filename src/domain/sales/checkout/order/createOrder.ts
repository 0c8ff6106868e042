/*
 * Answers with the id of the server's order for a sale, and sends the cart only while the sale has
 * no order id. Earlier sales are settled before the request, and late orders after it. Where the
 * server already has the cart's offline id, that order is resumed instead of a second one being
 * made.
 */
import { runMutation } from '@/core/writes/runMutation';
import { createOrderMutation } from '@/domain/orders/orderQueries';
import { refusalOf } from '../../offline-queue/refusal';
import { findOrderId } from '../../offline-queue/serverRecords';
import { settleEarlierSales, settleLateOrders } from '../earlier-attempts/settleEarlierSales';
import { keepSale, noteSale } from '../sale-record/noteSale';
import type { SaleProgress } from '../sale-record/types';
import { approvalHeaders } from './approvalHeaders';
import { cartOrderDto } from './cartOrderDto';
import { resumeOrder } from './resumeOrder';
import { send } from './serverOrder';
import { takeOverPrices } from './takeOverPrices';
import type { Sold } from './types';

export async function createOrder(
  sale: SaleProgress,
  { cart, seller, benefits: { loyaltyIdentifier } }: Sold,
  joinExisting?: boolean,
): Promise<string> {
  // An account of other guests, which this cart joins, stays on its own till.
  const tillId = joinExisting ? null : seller.sessionId;
  if (sale.orderId) {
    // An answer may have been lost, and the order changed or paid since.
    if (!sale.isPaid) await resumeOrder(sale, sale.orderId, tillId);
    return sale.orderId;
  }
  const dto = cartOrderDto(sale.cartId, cart, seller, { loyaltyIdentifier, joinExisting });
  const unheard = await settleEarlierSales(sale, dto);
  if (joinExisting) noteSale(sale, 'accountJoined');
  try {
    const headers = approvalHeaders(cart.overridePriceApprovalToken);
    const order = await runMutation(createOrderMutation, { dto, headers });
    const { id: orderId, total } = order;
    // Noted before the late orders are settled, so that a failure there comes after the id is
    // recorded.
    noteSale(sale, 'orderKnown', orderId, Number(total));
    takeOverPrices(cart, order);
    await settleLateOrders(unheard, dto);
    return orderId;
  } catch (error) {
    const { conflict, orderId, isOutage, status } = refusalOf(error);
    if (conflict !== 'ORDER_DUPLICATE_OFFLINE_ID') {
      // An undefined status becomes NaN and fails this comparison. A 422 without an outage is
      // noted as refused, while a 503 is only rethrown, as the order's fate is still open.
      if (!isOutage && Number(status) < 500) {
        noteSale(sale, 'orderRefused');
        keepSale(sale);
      }
      throw error;
    }
    // The lookup by cart id runs only if the refusal itself names no order.
    const known = orderId ?? (await findOrderId(send, { id: sale.cartId, order: dto }));
    await resumeOrder(sale, known, tillId);
    return known;
  }
}
