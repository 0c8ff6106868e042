/*
 * Sends the cart as a further round of an order that is already open, and builds the kitchen's
 * ticket from it. The cart is committed and stored before the request; the order is detached only
 * once the server has accepted the round, so a failed request leaves it attached for another try.
 */
import { runMutation } from '@/core/cache/runMutation';
import { isApprovalRequiredError } from '@/domain/approvals/approvalErrors';
import { useActiveOrderStore } from '@/domain/cart/activeOrderStore';
import type { PrintOrder } from '@/domain/orders/buildOfflinePrintOrder';
import { buildRoundAddItems } from '@/domain/orders/orderItems';
import { modifyOrderMutation } from '@/domain/orders/orderQueries';
import { approvalHeaders } from './orderSteps';
import { printCart } from './printCart';
import { SaleProblem } from './SaleProblem';
import { storeCart } from './saleProgress';

/** Adds the cart to its open order, and answers what the kitchen has to make. */
export async function sendRound(): Promise<PrintOrder> {
  const { attachedOrder, items, commit } = useActiveOrderStore.getState();
  if (!attachedOrder) throw new SaleProblem('No hay una cuenta adjunta');
  if (items.length === 0) throw new SaleProblem('Agregá al menos un ítem');
  const roundId = commit();
  const cart = useActiveOrderStore.getState();
  // Stored before sending, so that a crash in between doesn't lose the cart; a failed write
  // doesn't hold the round up.
  await storeCart();
  const { id, channel, qrToken } = await runMutation(modifyOrderMutation, {
    orderId: attachedOrder.id,
    addItems: buildRoundAddItems(items, roundId),
    headers: approvalHeaders(cart.overridePriceApprovalToken),
  }).catch((error) => {
    // A token that didn't satisfy the server is dropped, so that the next try doesn't send it
    // again.
    if (isApprovalRequiredError(error)) cart.setOverridePriceApprovalToken(null);
    throw error;
  });
  cart.detachOrder();
  // It was good for one request.
  cart.setOverridePriceApprovalToken(null);
  await storeCart();
  return { ...printCart(cart), id, channel, qrToken, orderNumber: attachedOrder.orderNumber };
}
