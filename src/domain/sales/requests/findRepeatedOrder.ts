import { refusalOf, unlessRefused } from './refusal';
import { findOrderId, type SendRequest } from './serverRecords';

type WantedOrder = Parameters<typeof findOrderId>[1];

/** The id of an order that is refused because the server has it: its answer got lost. Null for other refusals. */
export async function findRepeatedOrder(
  request: SendRequest,
  refusal: unknown,
  wanted: WantedOrder,
): Promise<string | null> {
  const { conflict, orderId } = refusalOf(refusal);
  if (conflict !== 'ORDER_DUPLICATE_OFFLINE_ID') return null;
  return orderId ?? findOrderId(request, wanted);
}

/**
 * For an order that is refused for anything else, though an earlier try had no answer. The server may judge it before
 * it looks for its id, and then that try speaks against it: it has taken the table, or the last of a dish.
 */
export async function findEarlierTry(
  request: SendRequest,
  refusal: unknown,
  { id, order, tillIds = order?.sessionId ? [order.sessionId] : [] }: WantedOrder,
): Promise<string | null> {
  if (refusalOf(refusal).isUnjudged) return null;
  return unlessRefused(findOrderId(request, { id, order, tillIds }));
}
