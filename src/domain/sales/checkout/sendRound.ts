/*
 * Sends the lines of the cart to the order it is attached to, and settles what stays in the cart
 * once the server has answered. Until then `unheardRound` holds the first attempt, with its id and
 * lines. A retry reads it to send the same dishes under the same id, and an answer clears it.
 */
import { isUnanswered } from '@/core/errors/httpStatus';
import { runMutation } from '@/core/writes/runMutation';
import type { PrintOrder } from '@/domain/orders/buildOfflinePrintOrder';
import { buildRoundAddItems } from '@/domain/orders/orderItems';
import { modifyOrderMutation } from '@/domain/orders/orderQueries';
import type { DraftItem } from '@/domain/orders/types';
import { isApprovalRequiredError } from '../approvals/approvalErrors';
import { useActiveOrderStore } from '../cart/activeOrderStore';
import { linesLeft } from './linesLeft';
import { approvalHeaders } from './orderSteps';
import { printCart } from './printCart';
import { SaleProblem } from './SaleProblem';
import { storeCart } from './saleProgress';
import { unheardRound } from './unheardRound';

/** Adds the cart to its open order, and answers what the kitchen has to make. */
export async function sendRound(): Promise<PrintOrder> {
  const { attachedOrder, items, commit } = useActiveOrderStore.getState();
  if (!attachedOrder) throw new SaleProblem('No hay una cuenta adjunta');
  if (items.length === 0) throw new SaleProblem('Agregá al menos un ítem');
  const roundId = commit();
  // Read after `commit`, and kept as a snapshot: the printed order is built from it when
  // `endRound` has already changed the store.
  const cart = useActiveOrderStore.getState();
  await storeCart();
  const addItems = roundItems(attachedOrder.id, roundId, items);
  // Only after `roundItems`, which drops the record of another order. Before it, a first try could
  // pass for a retry, and its refusal would leave the record behind.
  const isFirstTry = unheardRound.current === null;
  unheardRound.current ??= { orderId: attachedOrder.id, roundId, lines: items };
  const { id, channel, qrToken } = await runMutation(modifyOrderMutation, {
    orderId: attachedOrder.id,
    addItems,
    headers: approvalHeaders(cart.overridePriceApprovalToken),
  }).catch((error) => {
    // A refused retry keeps the record, since an earlier attempt without an answer may still have
    // arrived.
    if (isFirstTry && !isUnanswered(error)) unheardRound.current = null;
    if (isApprovalRequiredError(error)) cart.setOverridePriceApprovalToken(null);
    throw error;
  });
  unheardRound.current = null;
  endRound(attachedOrder.id, items);
  await storeCart();
  return { ...printCart(cart), id, channel, qrToken, orderNumber: attachedOrder.orderNumber };
}

/** What was sent before the cart changed keeps its ids, by which the server knows it again. */
function roundItems(orderId: string, roundId: string, lines: readonly DraftItem[]) {
  if (unheardRound.current?.orderId !== orderId) unheardRound.current = null;
  const unheard = unheardRound.current;
  if (!unheard || unheard.roundId === roundId) return buildRoundAddItems(lines, roundId);
  const { lines: earlier, roundId: earlierId } = unheard;
  // With 2 of a line sent before and 3 in the cart now, 2 go under the earlier id and 1 under the
  // new one. With only 1 left in the cart, 1 goes under the earlier id.
  const again = lines.flatMap((line) => {
    const sent = earlier.find(({ localId }) => localId === line.localId);
    return sent ? [{ ...line, quantity: Math.min(line.quantity, sent.quantity) }] : [];
  });
  return [
    ...buildRoundAddItems(again, earlierId),
    ...buildRoundAddItems(linesLeft(lines, again), roundId),
  ];
}

/** What was added while the round was sent becomes the next one. */
function endRound(orderId: string, sent: readonly DraftItem[]) {
  const { attachedOrder, items, detachOrder } = useActiveOrderStore.getState();
  // The cashier may have moved on to another order during the request, and its cart must stay
  // untouched.
  if (attachedOrder?.id !== orderId) return;
  const left = linesLeft(items, sent);
  if (left.length === 0) detachOrder();
  // The approval was good for one request.
  useActiveOrderStore.setState({
    overridePriceApprovalToken: null,
    ...(left.length > 0 && { items: left, committedOfflineId: null }),
  });
}
